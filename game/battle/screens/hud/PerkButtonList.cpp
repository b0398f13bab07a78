#include "game/battle/screens/hud/PerkButtonList.h"

#include "game/battle/board/TowerManager.h"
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

void PerkButtonList::Initialize() {
    for (int slot = 0; const UnitTower* tower : TowerManager::GetDeck(isPlayer)) {
        engine::SceneObject& card = *engine::InstantiateInactive(*button, object);
        card.name = "Card" + std::to_string(slot + 1);
        card.GetComponent<UIPerkButton>()->Initialize(*tower, isPlayer, slot++);
        card.SetActive(true);
    }
    GetComponent<PopIn>()->Play();
}

} // namespace TDCore
