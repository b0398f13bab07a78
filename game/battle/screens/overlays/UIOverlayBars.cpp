/*
 * Keeps a pool of slider bars and, late in each frame, moves the active ones over their units. The
 * subclasses choose which units get a bar, and their `Refresh` fills it and tells when it has done
 * its work. A bar that is switched off stays in the list until `Add` gives it to another unit.
 */
#include "game/battle/screens/overlays/UIOverlayBars.h"

#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/screens/kit/UI.h"

#include <algorithm>
#include <fmt/core.h>

namespace TDCore {

static const engine::Registered<UIOverlayConstruct> registeredConstruct;
static const engine::Registered<UIOverlayHP> registeredHP;

void UIOverlayBars::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("rootOverlayItem", rootOverlayItem)("offset", offset);
}

void UIOverlayBars::Add(Unit& unit) {
    auto item =
        std::ranges::find_if(overlayItemList, [](const Item& each) { return !each.bar->object->IsActiveSelf(); });
    // Clones a bar only when none is inactive, so the list grows to the largest number of bars in
    // use at once.
    if (item == overlayItemList.end())
        item = overlayItemList.insert(item, {UI::Clone(*rootOverlayItem).GetComponent<engine::Slider>(), {}});
    item->unit = &unit;
    item->bar->object->SetActive(true);
}

void UIOverlayBars::OnLateUpdate() {
    for (const auto& [bar, unit] : overlayItemList) {
        if (!bar->object->IsActiveSelf()) continue;
        // The order matters: `Refresh` takes a reference, so the unit must be known to exist
        // first.
        if (unit && unit->IsActive() && Refresh(*unit, *bar))
            UI::PlaceOver(*bar->object, unit->Transform().Position(), offset);
        else bar->object->SetActive(false);
    }
}

void UIOverlayConstruct::OnCreate() {
    onTowerConstructingE.Subscribe(this, [this](UnitTower& tower) { Add(tower); });
}

bool UIOverlayConstruct::Refresh(Unit& unit, engine::Slider& bar) const {
    bar.SetValue(unit.GetTower()->construction.GetConstructionStatus());
    return unit.InConstruction();
}

void UIOverlayHP::AddUnit(Unit& unit) {
    if (unit.isBoss) Add(unit);
}

bool UIOverlayHP::Refresh(Unit& unit, engine::Slider& bar) const {
    bar.SetValue(unit.GetHPRatio());
    if (engine::SceneObject* shield = bar.object->Find("Shield")) {
        shield->SetActive(unit.GetFullSH() > 0);
        // A unit without a shield has a full value of 0, which must not become the divisor.
        if (unit.GetFullSH() > 0) shield->GetComponent<engine::Slider>()->SetValue(unit.sh / unit.GetFullSH());
    }
    // Rounded up, so that a boss with 0.2 hit points left shows 1 and not 0.
    bar.object->GetComponentInChildren<engine::Label>()->SetText(fmt::format("{:.0f}", std::ceil(unit.hp)));
    return unit.hp > 0;
}

} // namespace TDCore
