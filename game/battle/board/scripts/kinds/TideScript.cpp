/*
 * Changes the speed of creeps in range each time the tower's cooldown has run out. Master and
 * other players alike show the shot and restart the cooldown, but the master alone works out the
 * strength. It sends the creeps' IDs and the finished speed to the others, whose remote call ends
 * in the same `Carry` that the master uses.
 */
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/signs/MiscEffect.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/unit/UnitList.h"
#include "game/battle/waves/Path.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {

/// Speeds up creeps on the opponent's path, or in co-op slows creeps down. The effect grows with all tide towers
/// in the match.
class TideScript : public AbstractTowerScript {
public:
    static constexpr float coopShareOfPerks = 0.6f, coopShareOfUpgrades = 0.5f;

    void OnStep() override;

    // In co-op the shot follows the path of the tower's own side in reverse waypoint order,
    // otherwise the other side's path forwards. Without a path, `points` stays as it was.
    void ChooseShotPath(std::vector<glm::vec3>& points) override {
        const bool coop = GameControl::IsCoopMode();
        const Path* path = Path::OfSide(coop ? tower->IsPlayer : !tower->IsPlayer);
        if (path == nullptr) return;
        points = path->GetAllWaypointList();
        if (coop) std::ranges::reverse(points);
    }

    void ApplyTideEffectRPC(const std::vector<int>& targetIDs, float speed) {
        for (const int id : targetIDs)
            if (Unit* creep = remote::FindComponent<Unit>(id); creep != nullptr && creep->IsCreep())
                Carry(*creep, speed);
    }

private:
    /// Returns what the tide adds to the creeps' speed factor.
    float Strength(bool coop) const {
        // Both sides count. Two tide towers with 3 stars between them and a perk level of 2 give
        // `stars` 3, `tides` 2 and `upgrades` 4. The perk level is this tower's, applied to all of
        // them.
        float stars = 0, tides = 0;
        for (const bool side : {true, false}) {
            stars += static_cast<float>(TowerManager::GetTowerStarCount(tower->prefabID, side));
            tides += static_cast<float>(TowerManager::CountTowers(side, tower->prefabID));
        }
        const float upgrades = tides * static_cast<float>(tower->GetPerkLevel());
        const float added = tower->effects.activeEffectMod.stats.customStat +
                            PerkManager::OfTower(tower->prefabID, tower->IsPlayer).add.customStat;
        const Stats& rates = Effect_DB::GetPrefab(coop ? "Tide Slow" : "Tide Speed")->stats;
        if (!coop) return (rates.speed + added) * stars + upgrades * rates.customStat;
        const float slow =
            (rates.speed + added * coopShareOfPerks) * stars + upgrades * coopShareOfUpgrades * rates.customStat;
        // Negative, because it slows: with a cap of 0.5, a sum of 0.7 returns -0.5. Outside co-op
        // nothing is capped.
        return -std::min(slow, rates.speedReduceCap);
    }

    void Carry(Unit& creep, float speed) {
        // Creeps reached at the same speed share one effect. It is a copy, since setting the speed
        // on the prefab would alter it for other users.
        if (!tide || tide->stats.speed != speed) {
            auto effect = std::make_shared<Effect>(
                *Effect_DB::GetPrefab(GameControl::IsCoopMode() ? "Tide Slow Effect" : "Tide Speed Effect"));
            effect->stats.speed = speed;
            tide = std::move(effect);
        }
        creep.effects.RemoveEffect(tide->prefabID); // the previous tide may have been weaker
        creep.ApplyEffect(tide);
    }

    EffectPtr tide;
};

static const RemoteCall<&TideScript::ApplyTideEffectRPC> applyTideEffect{"ApplyTideEffectRPC", From::Master};

void TideScript::OnStep() {
    const float interval = tower->GetCooldown();
    Sign().SetProgress(interval - tower->cooldown, interval);
    if (!IsWorking() || tower->cooldown > 0) return;
    const bool coop = GameControl::IsCoopMode();
    UnitList targets;
    if (coop) ActiveUnits::GetUnitsWithinRange(*targets, *tower);
    else ActiveUnits::GetOppCreepsWithinRange(*targets, *tower, tower->GetPos(), tower->Get(&Stats::attackRange));
    if (targets.empty()) return;
    FireMiscEffect(*tower);
    // Set after the check for targets, so a tower that finds none stays ready and fires in the
    // first step that has one.
    tower->cooldown = interval;
    if (!RemoteCalls::IsMaster()) return;

    const float speed = Strength(coop);
    for (Unit* creep : targets) Carry(*creep, speed);
    if (RemoteCalls::IsOnline()) applyTideEffect.ToOthers(*this, RemoteCalls::IdsOf(targets), speed);
}

static const engine::Registered<TideScript> registeredTideScript;

} // namespace TDCore
