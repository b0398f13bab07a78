#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class ScrollView;
}

/// On a row of a long list: knows whether the row can be seen. What only makes sense then, such as moving pictures, is
/// shown and hidden with it.
class ScrollRectElementCull : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> onVisibleObjects;
    engine::Event<bool> onVisible;
    bool IsVisible() const { return isVisible; }

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    void Show(bool visible);

    engine::Ref<engine::ScrollView> scrollRect;
    bool isVisible = true;
};
