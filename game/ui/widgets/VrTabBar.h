#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class RectTransform;
}
class VrScrollSnapBehaviour;
class VrTabBarItem;

/// A row of tabs that follows a pager: the new tab widens, the old one narrows, and a selector slides between them.
class VrTabBar : public engine::Component {
public:
    engine::Ref<VrScrollSnapBehaviour> scrollSnapRect;
    engine::Ref<engine::RectTransform> selector;
    float selectedBtnFlexibleWidth = 1.5f; ///< Relative to the width of the other tabs.

    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnRectChanged() override { OnScrolled(scrolled); }

protected:
    std::vector<engine::Ref<VrTabBarItem>> buttonsTabItem; ///< One for each page, in the same order.

private:
    void OnScrolled(float percentage);
    float scrolled = 0;
};
