/*
 * Lends displays to creeps and takes them back, while derived classes decide how one looks and
 * where it sits. A display is either in `idle` or attached to a creep through an entry in
 * `displays`. Events attach and retire them, and OnLateUpdate collects those whose creep is gone
 * before it refreshes the rest.
 */
#include "game/battle/looks/numbers/HealthDisplays.h"

#include "engine/drawing/Audience.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/core/NbGameManager.h"

#include <algorithm>

namespace TDCore {

int HealthDisplays::Experiment() {
    return NbGameManager::Available() ? NbGameManager::GetExperimentValue("healthBars") : 0;
}

bool HealthDisplays::ShouldDisplay() const { return IsChosen() && engine::Audience::IsThere(); }

void HealthDisplays::OnStart() {
    // A kind that wasn't chosen never subscribes, so it gets no displays and its updates have
    // nothing to do.
    if (!ShouldDisplay()) return;
    while (idle.size() < madeAhead) idle.emplace_back(engine::InstantiateInactive(*prefab, object));
    onNewUnitE.Subscribe(this, &HealthDisplays::Attach);
    onCreepKilledE.Subscribe(this, [this](UnitCreep& creep) { Retire(creep); });
}

void HealthDisplays::Attach(Unit& unit) {
    UnitCreep* creep = unit.GetCreep();
    if (creep == nullptr || !creep->renderObj) return;
    Retire(*creep); // a creep never has two displays
    if (idle.empty()) idle.emplace_back(engine::InstantiateInactive(*prefab, object));
    // The current hit points serve as both the shown value and the first maximum.
    const Display& display = displays.emplace_back(Display{idle.back(), creep, creep->hp, creep->hp});
    idle.pop_back();
    // Place relies on the parent being set, so this has to come first.
    display.look->SetParent(creep->renderObj.Get(), false);
    Place(display);
    display.look->SetActive(true);
    Show(display);
}

void HealthDisplays::Retire(const UnitCreep& creep) {
    const auto found = std::ranges::find(displays, &creep, [](const Display& each) { return each.owner.Get(); });
    if (found == displays.end()) return;
    // This reads the entry, so it has to run before the entry is erased.
    TakeBack(*found);
    displays.erase(found);
}

void HealthDisplays::TakeBack(const Display& display) {
    if (!display.look) return; // it was destroyed with its creep
    display.look->SetActive(false);
    display.look->SetParent(object, false);
    idle.push_back(display.look);
}

void HealthDisplays::OnLateUpdate() {
    // After the end of a match, and on a guest that has missed a death, creeps disappear without an event.
    std::erase_if(displays, [this](const Display& display) {
        // The order matters, since the owner may be used only after the test that it exists. The
        // loop below relies on this removal, too.
        const bool isGone = !display.look || !display.owner || !display.owner->object->IsActive();
        if (isGone) TakeBack(display);
        return isGone;
    });
    for (Display& display : displays) {
        const float hp = std::max(display.owner->hp, 0.0f);
        // Stores the new value and skips the redraw if it is the same as before.
        if (std::exchange(display.shownHP, hp) == hp) continue;
        // The maximum only grows: after a rise from 100 to 120, a fall to 60 shows half.
        display.maxHP = std::max(display.maxHP, hp);
        Show(display);
    }
}

void HealthDisplays::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("prefab", prefab);
}

} // namespace TDCore
