/*
 * Sends a rocket from a tower to the foremost creep in its range, on both devices. SpawnNuke reads
 * everything it needs from the tower and sends it as plain values, so the handler never refers to
 * the tower itself. The handler then searches its own device's creeps and sets up the rocket.
 */
#include "game/battle/board/effects/NukeLaunch.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/looks/units/UnitFrame.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/perks/skills/markers/NukePerk.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/units/traps/NukeTrap.h"
#include "game/battle/units/unit/TargetScan.h"
#include "game/battle/units/unit/UnitList.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {

/// Stands for an infinite range, which can't be sent to the other device.
constexpr float widestRange = 1000;

static void LaunchNukeRPC(const Sender& sender, const glm::vec3& towerPos, float attackRange, float aoeRange,
                          bool sendersSide, float spawnDuration, int level, int upgradeCount, const glm::vec3& colour,
                          bool skillStrikes) {
    const bool isPlayer = sender.Side(sendersSide);
    const int highestLevel = Tower_DB::GetByPlayerInfoStaticID(NukeTrap::NUKE_TOWER_ID)->HighestLevel();
    // Drops calls with a level that the nuke tower can't have, before the values reach the attack
    // and the rocket.
    if (level < 0 || level > highestLevel || upgradeCount < 0) return;

    UnitList creeps;
    ActiveUnits::GetUnitsWithinRange(*creeps, towerPos, attackRange, TargetGroup::All, isPlayer);
    const int foremost = UnitHelper::SearchTargetNearestToDestination(*creeps);
    // Returns before the launch is counted, so a nuke without a target doesn't appear in the
    // statistics.
    if (foremost < 0) return;

    const AttackPtr attack = AttackInfo::Sourceless(*creeps[foremost], aoeRange, 0, isPlayer, -1, level);
    MergeGameStatTracker::SpawnNuke(isPlayer);
    auto* rocket =
        ObjectPoolManager::Spawn(*TrapObject::FindTemplate("Nuke")->object, towerPos)->GetComponent<NukeTrap>();
    // The rocket gets the creep's position at launch, not the creep, so its target point doesn't
    // follow the creep.
    rocket->InitTrap({.target = creeps[foremost]->GetPos(),
                      .isPlayer = isPlayer,
                      .towerPerkLevel = level,
                      .upgradeCount = upgradeCount,
                      .spawnDuration = spawnDuration,
                      .attack = &*attack,
                      .colour = engine::Color{colour.r, colour.g, colour.b, 1},
                      .skillStrikes = skillStrikes});
}
static const RemoteCall<&LaunchNukeRPC> launchNuke{"LaunchNukeRPC", From::Master};

void NukeLaunch::SpawnNuke(const UnitTower& tower) {
    const engine::Color colour = tower.unitFrame ? tower.unitFrame->DisplayColour() : engine::Color();
    const auto* skill = LevelPerk_DB::GetSelected<NukePerk>(NukeTrap::NUKE_TOWER_ID, tower.IsPlayer);
    // Rolled once here and sent along, because a roll on each device could give different results.
    const bool skillStrikes = skill != nullptr && LevelPerk::Roll(skill->triggerChance, tower.IsPlayer);
    if (skillStrikes) skill->ShowSignOnBoth(tower.IsPlayer, tower.nodeID);
    // A range of 12 is sent as 12, an infinite one as 1000. The colour goes without its alpha,
    // which the handler sets to 1.
    launchNuke.ToAllViaServer(tower.GetPos(), std::min(tower.Get(&Stats::attackRange), widestRange),
                              tower.GetAOERange(), tower.IsPlayer, tower.Get(&Stats::trapDuration), tower.level,
                              tower.GetPerkLevel(), {colour.r, colour.g, colour.b}, skillStrikes);
}

} // namespace TDCore
