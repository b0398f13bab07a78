#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
class RectTransform;
} // namespace engine

/// A tab with an icon, and with a title that is only shown while the tab is selected.
class VrTabBarItem : public engine::Component {
public:
    /// Shows how far the tab is selected, from 0 to 1.
    void ApplyEffect(float chosen);
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::Label> title;
    engine::Ref<engine::RectTransform> icon;
    float iconLift = 26, iconScale = 1.2f; ///< How far the selected tab's icon moves up and grows.
};
