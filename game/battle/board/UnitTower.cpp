/*
 * Runs a tower from its creation as an inactive copy of a template, through its steps, to its
 * removal. `OnStep` calls `Init` if that hasn't happened yet, then advances the fight, the
 * construction and the scripts, and finally carries out a change that effects have asked for. When
 * one tower takes over from another, `GenerateTowerArgs` saves the old state, and `Init` restores
 * it from `copiedArgs` as its last act. Destruction goes through a remote call, so that the master
 * and the guest both run `DestroyTower`.
 */
#include "game/battle/board/UnitTower.h"

#include "engine/assets/Assets.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/TowerChanges.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/multiplayer/RemoteCalls.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<UnitTower> registeredUnitTower;
static const RemoteCall<&UnitTower::DestroyTower> destroyTower{"DestroyTower", From::Master};

constexpr float shortestCooldown = 0.1f;

// Effects on hit normally disqualify a level. A `Turret` with such a level isn't basic, but a
// `Hybrid` or `Saiyan` still is, because of `BasicOnHitEffects`.
bool UnitTower::IsBasic() const {
    return IsTargetModeBasic() && Has(towerType, TowerTrait::Basic) &&
           (Has(towerType, TowerTrait::BasicOnHitEffects) || Level().IsBasic());
}

// ---------------------------------------------------------------- templates

std::vector<float> UnitTower::GetCost(bool isPlayer) const {
    // The card only determines which resources it costs. The amount depends on how many towers the side has bought.
    std::vector<float> cost = PerkManager::OfTower(prefabID, isPlayer).CostOf(Level().cost);
    // With a `spawnCounter` of 3 the price is 30, so a card cost of {0, 5} becomes {0, 30}.
    // Entries that are zero or negative become 0.
    for (float& amount : cost) amount = amount > 0 ? static_cast<float>(TowerManager::GetTowerPrice(isPlayer)) : 0;
    return cost;
}

// The copy stays inactive so that the caller can finish setting it up before activating it.
// Without a manager it has no parent.
UnitTower& UnitTower::InstantiateInactive(bool isPlayer, int newLevel, const glm::vec3& position) const {
    engine::SceneObject* parent = TowerManager::Available() ? TowerManager::Instance()->object : nullptr;
    UnitTower& tower = *engine::InstantiateInactive(*object, parent)->GetComponent<UnitTower>();
    tower.Transform().SetPosition(position);
    tower.Transform().SetRotation(TowerManager::Upright());
    tower.IsPlayer = isPlayer;
    tower.level = newLevel;
    return tower;
}

UnitTower& UnitTower::CreatePreview(bool isPlayer, int newLevel, const glm::vec3& position) const {
    UnitTower& preview = InstantiateInactive(isPlayer, newLevel, position);
    // Must precede `ShowLevel`, which skips the spawn animation for previews.
    preview.isPreview = true;
    preview.object->SetActive(true);
    preview.ShowLevel(false);
    return preview;
}

// ---------------------------------------------------------------- lifecycle

void UnitTower::Init() {
    // The flag is set before the work starts, so a nested call returns at once too.
    if (std::exchange(isInitialized, true)) return;
    if (instanceID < 0 && TowerManager::ReadyForSpawn()) TowerManager::PreBuildTower(*this);
    UpdateStatsCache();
    construction.Build(false);
    hp = GetFullHP();
    sh = GetFullSH();
    onNewUnitE(*this);

    // A build number that is already set is kept, so the same number gives the same version
    // wherever the tower is created. With `altVersionPercent` at 30, number 29 gives the
    // alternative version and 30 doesn't.
    if (altVersionPercent > 0 && buildNumber < 0) buildNumber = MatchRandom::Get().Range(0, 100);
    if (buildNumber >= 0) isAltVersion = altVersionPercent > static_cast<float>(buildNumber);
    // A saved value overrides the roll. This comes before `scripts.Init`, so the scripts start
    // with the final version.
    copiedArgs.Get("isAltVersion", isAltVersion);
    scripts.Init();
    // Comes last because it overwrites values that the steps above have set, such as the
    // construction times.
    if (!copiedArgs.IsEmpty()) MigrateTowerArgsFromOldTower();
}

void UnitTower::OnStep() {
    if (guestDeleted) return;
    if (!isInitialized) Init();
    // Runs even while the game isn't playing, so that changed perks show up in the stats without
    // delay.
    if (perksOfCache != PerkManager::Version()) UpdateStatsCache();
    if (!GameControl::IsGamePlaying()) return;

    // Any of these steps can destroy the tower, hence the repeated checks. `ChangeIfAsked` is last
    // because it may replace this tower with another.
    StepUnit(IsTurret(), InConstruction());
    if (!IsDestroyed()) construction.Advance(engine::Time::Delta());
    if (!IsDestroyed()) scripts.Step();
    if (!IsDestroyed()) ChangeIfAsked();
}

void UnitTower::PrefetchFields() const {
    Unit::PrefetchFields();
    Prefetch(perksOfCache, construction.constructRemained);
    Prefetch(attackTarget, turret.aimed);
}

void UnitTower::PrefetchPointees() const {
    engine::ObjectMemory::Prefetch(object, 3 * engine::ObjectMemory::lineBytes); // the object, including its position
    engine::ObjectMemory::Prefetch(effects.allEffectList.data());
    scripts.Prefetch();
}

// Makes at most one change per call, and the order sets the priority. If the scripts refuse a
// transformation, the next request gets its turn.
void UnitTower::ChangeIfAsked() {
    const EffectFlags& asked = effects.flags;
    if (asked.transform && scripts.AllowsTransform()) TowerChanges::Transform(*this);
    else if (asked.randomSprout) TowerChanges::RandomSprout(*this);
    else if (asked.promote) TowerChanges::Promote(*this);
    else if (asked.demote) TowerChanges::Demote(*this);
}

void UnitTower::Destroyed(bool spawnEffDestroyed) { destroyTower.ToAll(*this, spawnEffDestroyed); }

void UnitTower::DestroyTower(bool spawnEffDestroyed) {
    if (spawnEffDestroyed) {
        effectDestroyed.Spawn(GetPos());
        AudioBridge::OnTowerDestroyed();
    }
    // Positive health drops to 0, while a negative value stays: 25 becomes 0, and -4 remains -4.
    hp = std::min(hp, 0.0f);
    animations.Play(UnitAnimation::Destroyed);
    effects.ClearAllEffect();
    // `OnDisable` may try to remove the tower again later. That has no effect, so the events
    // aren't raised twice.
    TowerManager::RemoveTower(*this);
    if (RemoteCalls::IsMaster()) engine::Destroy(object); // this also destroys the guest's copy
}

void UnitTower::OnDisable() {
    // If a guest only learns of a removal here, it raises the events now. The master has already raised them, unless
    // the scene is closing.
    if (RemoteCalls::IsMaster()) TowerManager::Forget(*this);
    else TowerManager::RemoveTower(*this);
    Unit::OnDisable();
}

// ---------------------------------------------------------------- what a rebuilt tower inherits

TowerArgs UnitTower::GenerateTowerArgs() const {
    // Before `Init`, the inherited values are still only in `copiedArgs`. Passing them on
    // unchanged keeps them from being lost if the tower is replaced before its first step.
    if (!isInitialized) return copiedArgs;
    TowerArgs args;
    // The keys must match those in `MigrateTowerArgsFromOldTower`, except `isAltVersion`, which
    // `Init` reads.
    args.Set("cooldown", cooldown);
    args.Set("constructRemained", construction.constructRemained);
    args.Set("constructDuration", construction.constructDuration);
    args.Set("isAltVersion", isAltVersion);
    args.Set("remainingAmmo", remainingAmmo);
    args.Set("valueTracker", valueTracker);
    scripts.Save(args);
    return args;
}

void UnitTower::MigrateTowerArgsFromOldTower() {
    copiedArgs.Get("cooldown", cooldown);
    copiedArgs.Get("constructRemained", construction.constructRemained);
    copiedArgs.Get("constructDuration", construction.constructDuration);
    copiedArgs.Get("remainingAmmo", remainingAmmo);
    copiedArgs.Get("valueTracker", valueTracker);
    // Limits the overdue time that carries over to one step. With a step of 0.02, a saved -0.5
    // becomes -0.02, while 3 stays 3.
    cooldown = std::max(cooldown, -engine::Time::FixedStep());
    // The new level may hold less: 12 rounds become 8 if `maxAmmo` is 8. `std::clamp` requires
    // that `maxAmmo` isn't negative.
    if (Level().useAmmo) UpdateRemainingAmmo(std::clamp(remainingAmmo, 0, Level().maxAmmo));
    scripts.Restore(copiedArgs);
}

// ---------------------------------------------------------------- stats

void UnitTower::AddPerks() {
    PerkManager::OfTower(prefabID, IsPlayer).AddTo(modifiers, multipliers);
    // Tells `OnStep` that the cache is current until the perks' version changes again.
    perksOfCache = PerkManager::Version();
}

float UnitTower::GetCooldown() const { return std::max(Unit::GetCooldown(), shortestCooldown); }

std::vector<float> UnitTower::GetRscGain() const {
    std::vector<float> gain;
    GetRscGain(gain);
    return gain;
}

// Replaces the contents of `gain`. The order matters: the effects' multipliers come last, so they
// also apply to what the effects' modifiers and the perks have contributed.
void UnitTower::GetRscGain(std::vector<float>& gain) const {
    gain = Level().rscGain;
    RscManager::ApplyModifier(gain, effects.activeEffectMod.rscGain);
    gain = PerkManager::OfTower(prefabID, IsPlayer).RscGainOf(std::move(gain));
    RscManager::ApplyMultiplier(gain, effects.activeEffectMul.rscGain);
}

int UnitTower::GetPerkLevel() const { return TowerUpgrades::Level(IsPlayer, prefabID); }

void UnitTower::UpdateRemainingAmmo(int ammo) {
    Unit::UpdateRemainingAmmo(ammo);
    OnRemainingAmmoExplicitlyUpdated(ammo);
}

// ---------------------------------------------------------------- looks

void UnitTower::ShowLevel(bool playMergeAnimation) {
    if (!isPreview) animations.Play(UnitAnimation::Spawn);
    if (playMergeAnimation) animations.Play(UnitAnimation::StarUpgrade);
    if (Level().iconOverride.empty()) return;
    const std::string path = "Sprites/Icons/" + Level().iconOverride;
    // If the picture doesn't exist, the tower keeps its present icon.
    if (!engine::Assets::FindResource(path)) return;
    icon = engine::Picture(path);
    ShowIcon();
}

void UnitTower::SetDragHint(DragHint hint) {
    // Repeating the same hint ends here, so the sprites are updated and the event is raised only
    // on a change.
    if (std::exchange(dragHint, hint) == hint) return;
    if (renderObj)
        for (auto* sprite : renderObj->GetComponentsInChildren<engine::SpriteRenderer>(true))
            sprite->greyscale = hint == DragHint::Refuses;
    onDragHintChanged(hint);
}

// Adds the tower's settings to those of `Unit`. Values that arise during play, such as
// `buildNumber` or `dragHint`, aren't added here.
void UnitTower::Describe(engine::Fields& f) {
    Unit::Describe(f);
    f("PlayerInfoStaticId", PlayerInfoStaticId);
    f("towerType", towerType)("towerElement", towerElement)("alwaysElemental", alwaysElemental);
    f("targetGroup", targetGroup)("mergeEffect", mergeEffect)("limitInScene", limitInScene);
    f("altVersionPercent", altVersionPercent)("destroyOnTrigger", destroyOnTrigger);
    f("shootEffectObj", shootEffectObj)("uniqueShootEffectObj", uniqueShootEffectObj)("shootEffectDuration",
                                                                                      shootEffectDuration);
    f("MetastasissCreepForPvp", MetastasissCreepForPvp)("MetastasissCreepForCoop", MetastasissCreepForCoop);
    f("effectBuilding", effectBuilding)("effectBuilt", effectBuilt)("effectSold", effectSold);
    f("effectDestroyed", effectDestroyed)("effectMerged", effectMerged)("effectDemoted", effectDemoted);
    construction.Describe(f);
}

} // namespace TDCore
