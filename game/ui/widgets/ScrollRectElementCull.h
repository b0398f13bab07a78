#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class ScrollView;
}

/// For a row of a long list: activates objects that are only useful while the row is visible or about to be, such as
/// moving pictures.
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
