/*
 * Lays out the tabs from the pager's progress. `OnStart` collects them and subscribes to the
 * pager; `OnScrolled` then places them anew on each report and keeps the value, so that a resize
 * can repeat the layout.
 */
#include "game/ui/widgets/VrTabBar.h"

#include "engine/ui/RectTransform.h"
#include "game/ui/widgets/VrScrollSnapBehaviour.h"
#include "game/ui/widgets/VrTabBarItem.h"

#include <cmath>

static const engine::Registered<VrTabBar> registeredVrTabBar;

void VrTabBar::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("scrollSnapRect", scrollSnapRect)("selector", selector)("selectedBtnFlexibleWidth", selectedBtnFlexibleWidth);
}

void VrTabBar::OnStart() {
    for (VrTabBarItem* item : object->GetComponentsInChildren<VrTabBarItem>()) buttonsTabItem.push_back(item);
    scrollSnapRect->onScrolledPercentage.Subscribe(this, &VrTabBar::OnScrolled);
    // The pager may have told its progress before this subscription existed.
    OnScrolled(scrollSnapRect->ScrolledPercentage());
}

void VrTabBar::OnScrolled(float percentage) {
    scrolled = percentage;
    if (buttonsTabItem.empty()) return;
    const float count = static_cast<float>(buttonsTabItem.size()), at = percentage * (count - 1);
    // The values of `chosen` add up to 1, so the tabs fill the bar: 5 tabs, a factor of 1.5 and a
    // width of 1100 give 200, and 300 for the selected tab.
    const float narrow = GetComponent<engine::RectTransform>()->Width() / (count - 1 + selectedBtnFlexibleWidth);
    float x = 0;
    for (std::size_t i = 0; i < buttonsTabItem.size(); ++i) {
        // At 1.5, tabs 1 and 2 both get 0.5 and the others 0.
        const float chosen = std::max(0.0f, 1 - std::abs(at - static_cast<float>(i)));
        const float width = narrow * (1 + (selectedBtnFlexibleWidth - 1) * chosen);
        engine::RectTransform::Of(*buttonsTabItem[i]->object).Place(0, x, width);
        buttonsTabItem[i]->ApplyEffect(chosen);
        x += width;
    }
    selector->Place(0, narrow * at, narrow * selectedBtnFlexibleWidth);
}
