/*
 * Counts a tower's shots down and plants another tower of its card next to it when the count
 * reaches zero. The count runs wherever the script does, but only the master builds, and not while
 * the side is being replayed.
 */
#include "game/battle/board/BoardVisuals.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/recordings/CassettePlayer.h"

namespace TDCore {

/// Builds a new flower on a free adjacent node after a certain number of shots. They are counted down in the tower's
/// ammunition, which a rebuilt tower can inherit.
class FlowerTowerScript : public AbstractTowerScript {
public:
    void OnAwake() override {
        tower->remainingAmmo = ShotsToBloom();
        tower->OnShotFired.Subscribe(this, &FlowerTowerScript::CountShot);
    }

    void OnStep() override {
        Sign().SetProgress(CustomStat() - static_cast<float>(tower->remainingAmmo), CustomStat());
    }

private:
    // A fraction is dropped: a stat of 12.7 gives 12 shots, and the twelfth one blooms.
    int ShotsToBloom() const { return Rounding::ToInt(std::trunc(CustomStat())); }

    void CountShot(AttackInfo&, Unit&) {
        if (--tower->remainingAmmo > 0) return;
        // The count restarts before the checks, so it goes on even where no flower is built or no
        // adjacent node is free.
        tower->remainingAmmo = ShotsToBloom();
        if (CassettePlayer::IsReplaying(tower->IsPlayer)) return;
        if (RemoteCalls::IsMaster() && tower->buildPlatform) SpawnNewFlower(*tower->buildPlatform);
    }

    void SpawnNewFlower(const BuildPlatform& board) const {
        std::vector<const NodeTD*> free = board.GetAdjacentNodes(tower->nodeID);
        std::erase_if(free, [&](const NodeTD* node) { return !board.IsFree(*node); });
        const auto deck = TowerManager::GetDeck(tower->IsPlayer);
        const auto card = std::ranges::find(deck, tower->prefabID, &UnitTower::prefabID);
        // Both cases must end here: an empty list has no index to draw, and `card` is dereferenced
        // below.
        if (free.empty() || card == deck.end()) return;

        const int node = free[MatchRandom::Get().Range(0, static_cast<int>(free.size()))]->ID;
        TowerManager::BuildTower({.prefab = *card, .isPlayer = tower->IsPlayer, .nodeId = node});
        BoardVisuals::VisualEffect(VisualEffectId::FlowerEffect, tower->IsPlayer, node);
    }
};

static const engine::Registered<FlowerTowerScript> registeredFlowerTowerScript;

} // namespace TDCore
