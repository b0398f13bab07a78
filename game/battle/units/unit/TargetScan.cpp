/*
 * Finds targets for one unit and writes them to its attackTarget and allAttackTargets. Run keeps a
 * target that is still valid. Otherwise it collects the candidates in range, lets a boss follow a
 * recording if one is ready, and drops candidates outside the field of view. Pick then asks
 * PickOne for one target after another, and IsFree keeps a candidate from being taken twice.
 * Random choices draw from CassetteController's generator for the unit's side, so the number and
 * order of draws matter to whatever else uses it.
 */
#include "game/battle/units/unit/TargetScan.h"

#include "engine/core/Log.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameController.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/unit/Unit.h"
#include "game/battle/units/unit/UnitList.h"
#include "game/opponents/AiManager.h"
#include "game/opponents/CassetteController.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/opponents/recordings/CassetteRecorder.h"

#include <algorithm>

namespace TDCore {

// The first rule that applies wins: a mode forced by an effect, then the switched behaviour, then
// the mode for bonus targets, then the unit's own. A forced mode therefore also covers picks from
// 1 up.
TargetMode TargetScan::GetTargetMode(int pick) const {
    const Stats& level = unit.Level();
    if (unit.effects.flags.overrideTargetMode) return unit.effects.flags.newTargetMode;
    if (unit.switchedBehaviour && level.useSwitchTargetMode) return level.switchTargetMode;
    if (pick >= 1 && level.useBonusTargetMode) return level.bonusTargetMode;
    return unit.targetMode;
}

void TargetScan::Run() {
    // In these cases the present targets are left as they are. Bosses choose only on the master
    // client.
    if ((unit.isBoss && !GameController::IsMasterClient()) || unit.SkipTargetScan() || KeepsTarget()) return;
    // From here on the old targets are gone, so a creep on cooldown is left without one.
    unit.attackTarget = nullptr;
    unit.allAttackTargets.clear();
    if (unit.CreepIsOnAttackCD()) return;

    UnitList candidates;
    const float range = unit.GetAttackRange();
    if (unit.IsTower()) ActiveUnits::GetUnitsWithinRange(*candidates, unit, range, unit.GetTargetGroup());
    else TowerManager::GetTowersWithinRange(*candidates, unit.GetPos(), range, unit.IsPlayer);
    // The test for an empty list has to come first, because TakeRecordedTarget reads the front
    // candidate. A recorded target is taken before the field of view is checked.
    if (candidates.empty() || TakeRecordedTarget(*candidates)) return;

    if (unit.UseDirectionalTargeting()) DropUnseen(*candidates);
    if (!candidates.empty()) Pick(*candidates);
}

// The target's own radius is added to the range. With range 3 and a radius of 0.25, a target is
// kept up to a distance of 3.25.
bool TargetScan::KeepsTarget() const {
    const Unit* target = unit.attackTarget.Get();
    return target != nullptr && !target->IsDestroyed() &&
           glm::distance(unit.GetPos(), target->GetPos()) <= unit.GetAttackRange() + target->unitRadius;
}

bool TargetScan::TakeRecordedTarget(const std::vector<Unit*>& candidates) {
    if (!unit.isBoss || candidates.front()->IsPlayer || !CassettePlayer::UseAndReady()) return false;
    // This takes the entry out of the recording even if the target is rejected below.
    Unit* target = CassettePlayer::DequeueNextBossTarget();
    if (target == nullptr) {
        engine::Log::Warning("Preventing Dragon from shooting at null from no targets in recording");
        return false;
    }
    // If the recording names a level 3 tower while one of level 4 is in range, it no longer fits a
    // boss that attacks the highest level. The recording is removed, and the boss chooses for
    // itself.
    const bool higherOne = std::ranges::any_of(candidates, [&](Unit* other) { return other->level > target->level; });
    if (unit.targetMode == TargetMode::HighestLevel && higherOne) {
        engine::Log::Warning("Preventing Dragon from shooting a lower-than-max star tower by turning recording off..");
        AiManager::RemoveCassetteFromPlayer(true, ShutdownCode::BossTargetingWrongTower);
        return false;
    }
    unit.attackTarget = target;
    return true;
}

void TargetScan::DropUnseen(std::vector<Unit*>& candidates) const {
    const glm::vec3 from = unit.GetPos();
    // The view is the unit's rotation turned by targetingDir about the vertical axis. The field of
    // view spreads evenly around it, so one of 90 keeps candidates up to 45 to each side.
    const glm::quat view = unit.Transform().Rotation() * engine::Transform::FromAngles({0, unit.targetingDir, 0});
    std::erase_if(candidates, [&](const Unit* candidate) {
        return AngleBetween(engine::Transform::Looking(candidate->GetPos() - from), view) > unit.targetingFov / 2;
    });
}

void TargetScan::Pick(const std::vector<Unit*>& candidates) {
    // Towers and creeps each have a mode that makes no sense for them. Replace it.
    const TargetMode mode = GetTargetMode(0);
    // This changes the unit's own mode, so the replacement also holds for later scans.
    if (unit.IsCreep() && mode == TargetMode::NearestToDestination) unit.targetMode = TargetMode::Random;
    if (unit.IsTower() && mode == TargetMode::HighestLevel) unit.targetMode = TargetMode::MostHP;

    const int extraTargets = unit.GetBonusTargets();
    // With two extra targets there are three picks, 0 to 2. Each success overwrites attackTarget,
    // which ends up as the last one, while allAttackTargets collects them all.
    for (int pick = 0; pick <= extraTargets; ++pick) {
        Unit* target = PickOne(candidates, pick, extraTargets);
        if (target == nullptr) continue;
        unit.attackTarget = target;
        unit.allAttackTargets.push_back(target);
        if (unit.turret.snapAiming) unit.turret.Aim();
    }
    // Recorded only for attacks on the player's towers. TakeRecordedTarget replays only when the
    // front candidate isn't the player's.
    if (unit.isBoss && unit.attackTarget && unit.attackTarget->IsPlayer)
        CassetteRecorder::RecordAction("Boss target node:" + std::to_string(unit.attackTarget->GetNodeID()));
}

// Relies on Run having cleared the list, so that only the picks of this scan count as taken.
bool TargetScan::IsFree(const Unit* candidate) const {
    return std::ranges::none_of(unit.allAttackTargets, [&](const auto& taken) { return taken == candidate; });
}

/// Returns the free candidate that is `better` than all others, or the first of several equal ones.
template <class Free, class Better>
static Unit* Best(const std::vector<Unit*>& candidates, Free isFree, Better better) {
    Unit* best = nullptr;
    for (Unit* candidate : candidates)
        if (isFree(candidate) && (best == nullptr || better(*candidate, *best))) best = candidate;
    return best;
}

Unit* TargetScan::PickOne(const std::vector<Unit*>& candidates, int pick, int extraTargets) const {
    const auto isFree = [this](const Unit* candidate) { return IsFree(candidate); };
    const auto toughness = [](const Unit& candidate) { return candidate.hp + candidate.sh; };
    // A lone candidate is taken whatever the mode, without a random draw. Later picks then find
    // nothing.
    if (candidates.size() == 1) return isFree(candidates.front()) ? candidates.front() : nullptr;

    switch (GetTargetMode(pick)) {
    case TargetMode::Random: return PickRandom(candidates, extraTargets);
    case TargetMode::HighestLevel: return PickHighestLevel(candidates);
    case TargetMode::NearestToSelf: {
        const glm::vec3 from = unit.GetPos();
        return Best(candidates, isFree, [&](const Unit& a, const Unit& b) {
            return glm::distance(from, a.GetPos()) < glm::distance(from, b.GetPos());
        });
    }
    // Compares the sum of hp and sh: 30 + 20 beats 45 + 0. Candidates with a sum of 0 or less are
    // left out, so there may be no result.
    case TargetMode::MostHP:
        return Best(
            candidates, [&](const Unit* candidate) { return isFree(candidate) && toughness(*candidate) > 0; },
            [&](const Unit& a, const Unit& b) { return toughness(a) > toughness(b); });
    case TargetMode::LeastHP:
        return Best(candidates, isFree, [&](const Unit& a, const Unit& b) { return toughness(a) < toughness(b); });
    // Among the candidates without an effect from this kind of tower, the smallest pathDist wins,
    // and IsFurtherThan settles ties. If there is none, only units with shootsWhoHasItsEffect go
    // on to the plain search below.
    case TargetMode::NearestToDestinationNoStatusEffect: {
        const auto lacksEffect = [&](const Unit* candidate) {
            return isFree(candidate) && !candidate->effects.HasEffectFromTower(unit.prefabID);
        };
        Unit* best = Best(candidates, lacksEffect, [](const Unit& a, const Unit& b) {
            const Unit::Progress ofA = a.GetProgress(), ofB = b.GetProgress();
            return ofA.pathDist != ofB.pathDist ? ofA.pathDist < ofB.pathDist : ofA.IsFurtherThan(ofB);
        });
        if (best != nullptr || !unit.shootsWhoHasItsEffect) return best;
        break;
    }
    case TargetMode::NearestToDestination: break;
    }
    // Stays empty for the first pick, which makes the search skip its check. Later the test is
    // inverted, because the search leaves out the units that pass it.
    std::function<bool(const Unit*)> isTaken;
    if (!unit.allAttackTargets.empty()) isTaken = std::not_fn(isFree);
    const int nearest = UnitHelper::SearchTargetNearestToDestination(candidates, isTaken);
    return nearest >= 0 ? candidates[static_cast<std::size_t>(nearest)] : nullptr;
}

Unit* TargetScan::PickRandom(const std::vector<Unit*>& candidates, int extraTargets) const {
    engine::Random& random = CassetteController::GetRandom(unit.IsPlayer, unit.isBoss);
    const auto draw = [&] {
        return candidates[static_cast<std::size_t>(random.Range(0, static_cast<int>(candidates.size())))];
    };
    // With a single target nothing has been taken yet, so one draw is enough.
    if (extraTargets == 0) return draw();
    // Draws again until a free candidate comes up. The taken ones come from the same list, so the
    // loop ends with null once there are as many of them as candidates. With two candidates, a
    // third pick gets nothing.
    while (unit.allAttackTargets.size() < candidates.size())
        if (Unit* drawn = draw(); IsFree(drawn)) return drawn;
    return nullptr;
}

// Counts the free candidates of the highest level, then walks to the drawn one. Levels 2, 4, 4, 3
// give a count of 2, and a draw of 1 chooses the second 4. A number is drawn only if several share
// the level.
Unit* TargetScan::PickHighestLevel(const std::vector<Unit*>& candidates) const {
    int highest = 0, count = 0;
    for (const Unit* candidate : candidates) {
        if (!IsFree(candidate) || candidate->level < highest) continue;
        // A higher level starts the count again at 1. Lower ones were skipped above.
        count = candidate->level > highest ? 1 : count + 1;
        highest = candidate->level;
    }
    if (count == 0) return nullptr;
    int chosen = count > 1 ? CassetteController::GetRandom(unit.IsPlayer, unit.isBoss).Range(0, count) : 0;
    for (Unit* candidate : candidates)
        if (IsFree(candidate) && candidate->level == highest && chosen-- == 0) return candidate;
    return nullptr;
}

int UnitHelper::SearchTargetNearestToDestination(const std::vector<Unit*>& targetList,
                                                 const std::function<bool(const Unit*)>& targetCheckingFunc) {
    int best = -1;
    Unit::Progress leader;
    for (int i = 0; i < std::ssize(targetList); ++i) {
        const Unit* candidate = targetList[static_cast<std::size_t>(i)];
        // Empty entries and inactive units can't win, so the result may be -1 even for a list that
        // isn't empty.
        if (candidate == nullptr || !candidate->object->IsActive()) continue;
        if (targetCheckingFunc && targetCheckingFunc(candidate)) continue;
        const Unit::Progress progress = candidate->GetProgress();
        const double behind = static_cast<double>(progress.pathDist) - leader.pathDist;
        // A candidate replaces the leader if its pathDist is smaller. If it is larger by less than
        // 0.0001, or equal, IsFurtherThan decides: 4.00005 can still beat 4, but 4.001 can't.
        if (best >= 0 && (behind >= 0.0001 || (behind >= 0 && !progress.IsFurtherThan(leader)))) continue;
        best = i;
        leader = progress;
    }
    return best;
}

} // namespace TDCore
