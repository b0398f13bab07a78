#include "game/battle/board/effects/BoardEffects.h"

#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/skills/markers/WolfTowerPerk.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/units/shots/ShootObject.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/AiManager.h"
#include "game/opponents/recordings/CassetteRecorder.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<BoardEffects> registeredBoardEffects;

namespace {

using namespace ItemConstants;

constexpr double effectDelay = 0.05, biteDelay = 0.2;
// Hammers for a bot after a wolf has hit one of its towers.
constexpr int hammersPerWave = 10, maxHammers = 200, payments = 5;
constexpr float everywhere = std::numeric_limits<float>::infinity();

void ThrowTrap(UnitTower& source) { source.attacks.MergeSpawnTrap(); }

const RemoteCall<&ThrowTrap> throwTrap{"MergeSpawnTrap", From::Master};
const RemoteCall<&BoardEffects::WolfEffectRPC> wolfEffect{"WolfEffectRPC", From::Master};
const RemoteCall<&BoardEffects::StatusEffectRPC> statusEffect{"StatusEffectRPC", From::Master};

/// A board effect that puts a status effect on some units.
struct Status {
    /// The units that can be hit. Where a name has "Or", the first part is for duels and the second for co-op.
    enum class TargetSides { OtherSide, OtherSideOrCreeps, OwnSideOrBoth };
    using Record = std::variant<int, std::string_view>;

    MergeEffect kind;
    TargetSides targetSides;
    int targets, targetsPerLevel;
    Record inDuel, inCoop;
    bool sparesStunned = false; ///< If true, spares stunned units instead of units that already have the effect.
    bool mayDouble = false;     ///< If true, hits up to twice as many targets, at random.

    EffectPtr Effect() const {
        return std::visit([](auto key) { return Effect_DB::GetPrefab(key); },
                          GameControl::IsCoopMode() ? inCoop : inDuel);
    }
    bool Reaches(const Unit& unit, bool sourceSide) const {
        const bool coop = GameControl::IsCoopMode();
        if (targetSides == TargetSides::OtherSideOrCreeps && coop) return unit.IsCreep();
        if (targetSides == TargetSides::OwnSideOrBoth) return unit.IsTower() && (coop || unit.IsPlayer == sourceSide);
        return unit.IsTower() && unit.IsPlayer != sourceSide;
    }
    bool Spares(Unit& unit) const {
        if (unit.IsTower() && unit.GetTower()->isMerging) return true;
        return sparesStunned ? unit.IsStunned() : unit.effects.IsEffectActive(Effect()->prefabID);
    }
};

using enum Status::TargetSides;
const Status statuses[] = {
    {MergeEffect::Silence, OtherSideOrCreeps, 1, 1, "CatapultTowerStun", "CatapultCreepStun", true},
    {MergeEffect::Transform, OtherSide, 1, 1, "Transform", "Transform", true, true},
    {MergeEffect::Exhaust, OtherSide, 2, 2, EXHAUST_PVP, EXHAUST_COOP},
    {MergeEffect::Witch, OtherSide, 2, 2, WITCH_PVP, WITCH_COOP},
    {MergeEffect::Bubble, OwnSideOrBoth, 1, 0, BUBBLE_EFFECT_ID, BUBBLE_EFFECT_ID},
};

const Status* FindStatus(MergeEffect kind) {
    const Status* found = std::ranges::find(statuses, kind, &Status::kind);
    return found != std::end(statuses) ? found : nullptr;
}

template <class T> T* DrawFrom(std::vector<T*>& candidates) {
    const auto chosen = candidates.begin() + MatchRandom::Get().Range(0, static_cast<int>(candidates.size()));
    T* drawn = *chosen;
    candidates.erase(chosen);
    return drawn;
}

void SetupStatusEffect(const Status& status, UnitTower& source) {
    const bool side = source.IsPlayer;
    if (TowerManager::GetActiveTowerList(!side).empty()) return;

    std::vector<Unit*> candidates;
    ActiveUnits::GetUnitsWithinRange(candidates, glm::vec3(0), everywhere, TargetGroup::All, !side);
    std::ranges::copy(TowerManager::GetActiveTowerList(), std::back_inserter(candidates));
    std::erase_if(candidates,
                  [&](const Unit* unit) { return unit->mergeAttackPending || !status.Reaches(*unit, side); });

    int wanted = status.targets + status.targetsPerLevel * source.level;
    if (status.mayDouble) wanted = MatchRandom::Get().Range(wanted, 2 * wanted + 1);
    while (wanted > 0 && !candidates.empty()) {
        Unit& drawn = *DrawFrom(candidates);
        if (status.Spares(drawn)) continue;
        statusEffect.ToAllViaServer(status.kind, side, source.nodeID, drawn);
        --wanted;
    }
}

} // namespace

void BoardEffects::Start(MergeEffect kind, UnitTower& source) {
    if (!Available()) return;
    if (kind == MergeEffect::Wolf) SetupWolfEffect(source);
    else if (kind == MergeEffect::SpawnTrap) throwTrap.ToAll(source);
    else if (const Status* status = FindStatus(kind)) SetupStatusEffect(*status, source);
}

void BoardEffects::StatusEffectRPC(const Sender& sender, MergeEffect kind, bool sendersSide, int sourceNode,
                                   Unit& target) {
    const bool side = sender.Side(sendersSide);
    const Status* status = FindStatus(kind);
    if (!Available() || status == nullptr || !status->Reaches(target, side)) return;
    onEffectSentE(kind, TowerManager::GetNodePosition(side, sourceNode), target);
    Instance()->StartRoutine(DoStatusEffect(&target, status->Effect()->ModifyWithPerk(!target.IsPlayer)));
}

engine::Routine BoardEffects::DoStatusEffect(engine::Ref<Unit> target, EffectPtr effect) {
    const int instanceID = target->instanceID; // after the delay, the object may have been reused for another creep
    co_await engine::StepSeconds(effectDelay);
    if (target && target->instanceID == instanceID && !target->IsDestroyed()) target->ApplyEffect(effect);
}

// ---------------------------------------------------------------- the wolf

void BoardEffects::SetupWolfEffect(UnitTower& source) {
    if (!Available()) return;
    if (source.IsPlayer) CassetteRecorder::RecordAction(fmt::format("Wolf Effect:{}", source.nodeID));

    const auto others = TowerManager::GetActiveTowerList(!source.IsPlayer);
    std::vector candidates(others.begin(), others.end());
    const auto isAtTop = [](const UnitTower* tower) { return tower->level == tower->HighestLevel(); };
    const auto* skill = LevelPerk_DB::GetSelected<WolfTowerPerk>(source.PlayerInfoStaticId, source.IsPlayer);
    if (skill != nullptr && GameControl::IsCoopMode() && std::erase_if(candidates, isAtTop) > 0)
        skill->ShowSignOnBoth(source.IsPlayer, source.nodeID);
    if (!candidates.empty()) wolfEffect.ToAllViaServer(source.IsPlayer, source.nodeID, DrawFrom(candidates)->nodeID);
}

void BoardEffects::WolfEffectRPC(const Sender& sender, bool sendersSide, int sourceNode, int targetNode) {
    const bool side = sender.Side(sendersSide);
    UnitTower* target = TowerManager::GetTowerOnNode(!side, targetNode);
    if (target == nullptr) return;

    const glm::vec3 from = TowerManager::GetNodePosition(side, sourceNode);
    auto* claw =
        ObjectPoolManager::Spawn(*ShootObject::FindTemplate("SO_WolfMerge")->object, from)->GetComponent<ShootObject>();
    claw->InitShoot(target, nullptr, {}, sourceNode);
    onEffectSentE(MergeEffect::Wolf, from, *target);
    Instance()->StartRoutine(DoWolfEffect(target));
}

engine::Routine BoardEffects::DoWolfEffect(engine::Ref<UnitTower> target) {
    const bool bite = !GameControl::IsCoopMode();
    co_await engine::StepSeconds(effectDelay);
    if (target) target->ApplyEffect(Effect_DB::GetPrefab(bite ? "Wolf Bite Visual" : "Wolf Boost Visual"));
    co_await engine::StepSeconds(biteDelay);
    if (!target || target->IsDestroyed()) co_return;

    const bool humanBitBot =
        !target->IsPlayer && !RemoteCalls::IsOnline() && GameController::match.player.driver.empty();
    if (humanBitBot) {
        AiManager::RemoveCassetteFromPlayer(true, ShutdownCode::WolfEffect);
        Instance()->StartRoutine(GiveHammers());
    }
    target->ApplyEffect(Effect_DB::GetPrefab(bite ? "Wolf Bite Demote" : "Wolf Boost Promote"));
}

engine::Routine BoardEffects::GiveHammers() {
    const int hammers = std::clamp(hammersPerWave * GameControl::Instance()->waveIdx, 0, maxHammers);
    for (int i = 0; i < payments; ++i) {
        co_await engine::StepSeconds(1);
        RscManager::GainRsc(hammers / payments, false, RscManager::GainType::RscTower);
    }
}

} // namespace TDCore
