#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
class RectTransform;
} // namespace engine

/// A tab: an icon, and a title that only the chosen tab shows.
class VrTabBarItem : public engine::Component {
public:
    /// From 0, not chosen, to 1.
    void ApplyEffect(float chosen);
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::Label> title;
    engine::Ref<engine::RectTransform> icon;
    float iconLift = 26, iconScale = 1.2f; ///< What the chosen tab does to its icon.
};
