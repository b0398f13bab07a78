#include "game/battle/screens/hud/PerkButtonList.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/screens/hud/UIPerkButton.h"
#include "game/ui/effects/PopIn.h"

namespace TDCore {

static const engine::Registered<PerkButtonList> registeredPerkButtonList;

void PerkButtonList::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("isPlayer", isPlayer)("button", button);
}

void PerkButtonList::OnCreate() { onMatchReadyE.Subscribe(this, &PerkButtonList::Initialize); }

void PerkButtonList::Initialize() { Show(TowerManager::GetDeck(isPlayer)); }

void PerkButtonList::Show(std::span<const UnitTower* const> towers) {
    while (!object->Children().empty()) engine::Destroy(object->Child(0));
    for (const UnitTower* tower : towers) {
        const int slot = GameController::match.Side(isPlayer).SlotOf(tower->PlayerInfoStaticId);
        engine::SceneObject& card = *engine::InstantiateInactive(*button, object);
        card.name = "Card" + std::to_string(object->Children().size());
        card.GetComponent<UIPerkButton>()->Initialize(*tower, isPlayer, slot);
        card.SetActive(true);
    }
    GetComponent<PopIn>()->Play();
}

} // namespace TDCore
