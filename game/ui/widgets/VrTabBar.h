#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class RectTransform;
}
class VrScrollSnapBehaviour;
class VrTabBarItem;

/// A row of tabs that follows a pager while it moves: the tab that comes widens, the one that goes narrows, and a
/// selector slides between them.
class VrTabBar : public engine::Component {
public:
    engine::Ref<VrScrollSnapBehaviour> scrollSnapRect;
    engine::Ref<engine::RectTransform> selector;
    float selectedBtnFlexibleWidth = 1.5f; ///< Of the others' width.

    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnRectChanged() override { OnScrolled(scrolled); }

protected:
    std::vector<engine::Ref<VrTabBarItem>> buttonsTabItem; ///< One for each page, in its order.

private:
    void OnScrolled(float percentage);
    float scrolled = 0;
};
