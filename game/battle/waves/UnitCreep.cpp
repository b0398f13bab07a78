#include "game/battle/waves/UnitCreep.h"

#include "game/battle/fight/MatchRandom.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/looks/units/UnitFrame.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/attack/UnitLevel.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/NbGameManager.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {
namespace {

const engine::Registered<UnitCreep> registeredUnitCreep;

void GainLife(const Sender& sender, int lives, bool isPlayer) { GameControl::GainLife(lives, sender.Side(isPlayer)); }

const RemoteCall<&UnitCreep::DestroyCreep> destroyCreep{"DestroyCreep", From::Master};
const RemoteCall<&UnitCreep::DestroyCreepObject> destroyCreepObject{"DestroyCreepObject", From::Master};
const RemoteCall<&GainLife> gainLife{"CreepGaveLife", From::Master};

} // namespace

engine::Event<UnitCreep&> UnitCreep::OnUnitSpawn, UnitCreep::OnUnitDespawn;

const UnitCreep* UnitCreep::FindTemplate(const std::string& name) {
    for (const UnitCreep* kind : Creep_DB::GetList())
        if (kind->object->name == name) return kind;
    return nullptr;
}

// ---------------------------------------------------------------- the beginning

void UnitCreep::SetValues(const UnitCreep& kind, const CreepValues& values) {
    Stats& stats = statsList.at(level);
    const Stats& own = kind.statsList.at(level);
    stats.hp = values.hp > 0 ? values.hp : own.hp;
    stats.sh = values.sh > 0 ? values.sh : own.sh;
    stats.speed = values.speed > 0 ? values.speed : own.speed;
    rscGainOnDestroyed = values.reward;
}

void UnitCreep::Init(int wave, Path& start) {
    waveIdx = wave;
    IsPlayer = start.IsPlayer();
    StartOn(start);
    EnterPlay();
}

void UnitCreep::Init(const UnitCreep& mother) {
    waveIdx = mother.waveIdx;
    IsPlayer = mother.IsPlayer;
    Follow(mother);
    EnterPlay();
}

void UnitCreep::EnterPlay() {
    inPlay = giveRscOnDestroy = true;
    isReachedDestination = isMergingIntoBoss = false;
    spawntime = GameControl::Available() ? GameControl::Instance()->totalGameTime : 0;
    effects.ClearAllEffect(); // some may be left over from the object's last use

    experienceLevel = UnitLevel::creepLevel;
    hp = originalHp = UnitLevel::ModifyCreepHP(GetFullHP(), ignoreExperience);
    armour = hp * UnitLevel::GetCreepArmourMultiplier();
    if (isBoss && SpawnManager::Available()) hp += SpawnManager::Instance()->bosses.merge.HPForBoss(IsPlayer);
    sh = GetFullSH();
    shStagger = 0;
    cooldown = GetCooldown();
    initialSkillCast = Level().initialSkillCast;
    hasInitialSkillCast = std::isfinite(initialSkillCast);
    if (Level().useAmmo) remainingAmmo = Level().maxAmmo;
    abilities.Reset();

    skin.Begin();
    effectSpawn.Spawn(GetPos());
    animations.Reset();
    animations.Play(UnitAnimation::Spawn);
    if (unitFrame) unitFrame->InitSpawn();

    OnUnitSpawn(*this);
    onNewUnitE(*this);
    ActiveUnits::Add(*this);
}

void UnitCreep::OnStep() {
    if (!inPlay) return;
    StepUnit(IsTurret(), false);
    if (!inPlay || isMergingIntoBoss || !GameControl::IsGamePlaying()) return;
    const float seconds = engine::Time::Delta();
    if (!IsStunned()) Move(seconds);
    if (!inPlay) return;
    if (isBoss || abilities.creepType != CreepType::Default) abilities.Step(seconds);
    if (faceTravelingDir) TurnToTarget(seconds);
}

void UnitCreep::PrefetchFields() const {
    Unit::PrefetchFields();
    Prefetch(path, abilities.creepType);
}

void UnitCreep::CheckAttackElement(const AttackInfo& attack) {
    if (attack.srcUnit) skin.HitBy(*attack.srcUnit);
}

void UnitCreep::ResetPathPosition(int effectId) {
    if (!path || path->GetWPCount() == 0) return;
    ReturnToStart();
    if (const auto effect = effectId >= 0 ? Effect_DB::GetPrefab(effectId) : nullptr) ApplyEffect(effect);
}

// ---------------------------------------------------------------- the end

void UnitCreep::ReachDestination() {
    if (NbGameManager::settings.trackEndExplosionAB != 0) effectDestination.Spawn(GetPos());
    GameControl::LostLife(lifeLostOnDestination, IsPlayer);
    if (!path->loop) return destroyCreepObject.ToAll(*this, animations.LengthOf(UnitAnimation::Destination), true);
    SpawnManager::ClearCleanWaveFlag(waveIdx, IsPlayer);
    BeginLap();
}

void UnitCreep::Destroyed(bool spawnEffDestroyed) {
    if (!inPlay || !GameController::IsMasterClient()) return;
    abilities.ReleaseSubCreeps(); // first, or a guest would consider the wave cleared until the new creeps arrive
    const bool helpsOpponent = killsForOpponent && IsPlayer && giveRscOnDestroy &&
                               !GameController::IsMultiplayerGame() && GameController::match.opponent.driver.empty();
    destroyCreep.ToAll(*this, spawnEffDestroyed);
    if (UnitCreep* theirs = helpsOpponent ? ActiveUnits::GetFurthestCreep(false, false) : nullptr)
        theirs->Destroyed(true);
    if (lifeGainedOnDestroyedChance > 0 && MatchRandom::Get().NextDouble() < lifeGainedOnDestroyedChance)
        gainLife.ToAll(lifeGainedOnDestroyed, IsPlayer);
}

void UnitCreep::DestroyCreep(bool spawnEffDestroyed) {
    if (!inPlay) return;
    hp = std::min(hp, 0.0f);
    if (spawnEffDestroyed) {
        skin.ShowDeath();
        if (isBoss) AudioBridge::OnBossDestroyed();
        else if (IsPlayer) AudioBridge::OnCreepDestroyed();
    }
    PayForKill();
    MergeGameStatTracker::CreepDefeated(prefabID, IsPlayer);
    if (isBoss) MergeGameStatTracker::BossDefeated(IsPlayer);
    onTutorialActionE(TutorialStep::CreepKilled);
    DestroyCreepObject(animations.LengthOf(UnitAnimation::Destroyed), false);
    OnUnitDespawn(*this);
}

void UnitCreep::PayForKill() {
    if (!giveRscOnDestroy) return;
    RscManager::GainRsc(rscGainOnDestroyed, RscManager::GainType::CreepKilled, IsPlayer);
    if (GameControl::IsCoopMode())
        RscManager::GainRsc(rscGainOnDestroyed, RscManager::GainType::CreepKilled, !IsPlayer);
}

void UnitCreep::DestroyCreepObject(float delay, bool reachedDestination) {
    if (!std::exchange(inPlay, false)) return;
    isReachedDestination = reachedDestination;
    hp = std::min(hp, 0.0f);
    currentSpeed = 0;
    if (reachedDestination) path = nullptr;
    animations.Play(reachedDestination ? UnitAnimation::Destination : UnitAnimation::Destroyed);
    abilities.Stop();
    skin.AwardEventPoints();
    effects.ClearAllEffect();
    ActiveUnits::Remove(*this);
    SpawnManager::CreepDestroyed(*this, reachedDestination);
    if (GameController::IsMasterClient()) ObjectPoolManager::Unspawn(object, delay); // removes the guest's creep, too
}

void UnitCreep::OnDisable() {
    if (std::exchange(inPlay, false)) { // the scene ends, or the guest has missed the creep's end
        abilities.Stop();
        ActiveUnits::Remove(*this);
        SpawnManager::CreepVanished(*this);
    }
    Unit::OnDisable();
}

void UnitCreep::Describe(engine::Fields& f) {
    WalkingUnit::Describe(f);
    f("lifeLostOnDestination", lifeLostOnDestination)("rscGainOnDestroyed", rscGainOnDestroyed);
    f("lifeGainedOnDestroyedChance", lifeGainedOnDestroyedChance)("lifeGainedOnDestroyed", lifeGainedOnDestroyed);
    f("HPBoost", HPBoost)("isSummoned", isSummoned)("rscGainRatio", rscGainRatio);
    f("shouldDeleteBeforeBossWave", shouldDeleteBeforeBossWave);
    f("subwaveHPMultiplier", subwaveHPMultiplier)("subwaveSpeedMultiplier", subwaveSpeedMultiplier);
    f("subwaveRscMultiplier", subwaveRscMultiplier);
    f("effectSpawn", effectSpawn)("effectDestroyed", effectDestroyed)("effectDestination", effectDestination);
    f("hasSkins", skin.hasSkins);
    abilities.Describe(f);
}

} // namespace TDCore
