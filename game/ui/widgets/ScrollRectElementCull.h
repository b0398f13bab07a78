#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class ScrollView;
}

/// For a row of a long list: detects whether the row is visible, and activates objects that are only useful then, such
/// as moving pictures.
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
