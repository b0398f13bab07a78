#pragma once

#include "engine/ui/RectTransform.h"

namespace engine {
class Toggle;
}

/// A bar that glides to the selected tab in a row. Only the selected tab raises its icon and shows its name.
class SlidingHighlight : public engine::Component {
public:
    struct NavGroup {
        engine::Ref<engine::RectTransform> navRect, navIconContainer;
        engine::Ref<engine::Toggle> navToggle;
        engine::Ref<engine::SceneObject> navText; ///< Optional.
        void Describe(engine::Fields& f);
    };
    std::vector<NavGroup> navGroups;

    static void SetRect(engine::RectTransform& rect, float left, float top, float right, float bottom);

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    std::size_t currentNavIdx = 0;
};
