#pragma once

#include "game/battle/waves/creeps/CreepAbilities.h"
#include "game/battle/waves/creeps/CreepValues.h"
#include "game/battle/waves/creeps/WalkingUnit.h"
#include "game/battle/waves/creeps/CreepSkin.h"

namespace TDCore {

/// A creep or a boss. It belongs to the side whose path it walks, costs that side lives at the end and pays it when it
/// is killed. The master decides both, and tells both devices.
class UnitCreep : public WalkingUnit {
    // First what every step reads, up to the type of its ability.
    bool inPlay = false; ///< A life ends once, whatever else still hits it.

public:
    bool isMergingIntoBoss = false; ///< It drifts to the portal and does nothing else.
    CreepAbilities abilities{*this};

    static constexpr int baseCreepID = 0; ///< The only kind that crosses to the other board.

    // ---------------------------------------------------------------- its kind
    int lifeLostOnDestination = 1;
    RscGain rscGainOnDestroyed{};
    float lifeGainedOnDestroyedChance = 0;
    int lifeGainedOnDestroyed = 0;
    float HPBoost = 1;       ///< Times the hit points of its sub-wave.
    bool isSummoned = false; ///< A tower calls it, and it is worth what a creep of its sub-wave is,
    int rscGainRatio = -1;   ///< times this unless it is below 0.
    /// Where it joins a sub-wave of another kind, as a special creep or a boss: times the numbers of that one.
    float subwaveHPMultiplier = 1, subwaveSpeedMultiplier = 1, subwaveRscMultiplier = 1;
    bool shouldDeleteBeforeBossWave = true; ///< It merges into the boss.
    VisualObject effectSpawn, effectDestroyed, effectDestination;
    CreepSkin skin{*this};

    /// A kind, by the name of its template. None when there is no such.
    static const UnitCreep* FindTemplate(const std::string& name);

    // ---------------------------------------------------------------- this life
    int waveIdx = 0;
    float spawntime = 0;  ///< Seconds of the match.
    float originalHp = 0; ///< Without what has merged into it.
    float armour = 0;
    bool giveRscOnDestroy = true;
    bool isReachedDestination = false;

    /// For who makes a recording against an empty board: each of his kills also takes the foremost creep there.
    inline static bool killsForOpponent = false;

    static engine::Event<UnitCreep&> OnUnitSpawn;
    static engine::Event<UnitCreep&> OnUnitDespawn; ///< Only for creeps that were killed.

    /// Takes the numbers of its kind again, and these in place of them.
    void SetValues(const UnitCreep& kind, const CreepValues& values);
    /// Begins a life at the start of a path.
    void Init(int wave, Path& start);
    /// Begins a life beside its mother.
    void Init(const UnitCreep& mother);
    /// Begins a life where it stands, without a path: it is in the active list from now on.
    void EnterPlay();

    /// Kills it, if this device decides that.
    void Destroyed(bool spawnEffDestroyed) override;
    /// Sends it back to the start of its path, with an effect when the id is 0 or more.
    void ResetPathPosition(int effectId);

    // What the master tells both devices.
    void DestroyCreep(bool spawnEffDestroyed);
    void DestroyCreepObject(float delay, bool reachedDestination);

    bool IsCreep() const override { return true; }
    UnitCreep* GetCreep() override { return this; }
    bool IsTurret() const final { return abilities.creepType == CreepType::Turret; }
    bool IsAOE() const override { return abilities.creepType == CreepType::AOE; }
    bool IsSpawner() const override { return abilities.creepType == CreepType::Spawner; }
    bool SkipTargetScan() const override { return abilities.IsAiming(); }
    bool CreepIsOnAttackCD() const override { return abilities.IsOnAttackCD(); }
    void CreepAttackCount() override { abilities.CountAttack(); }

    void CheckAttackElement(const AttackInfo& attack) override;

    void OnStep() override;
    void PrefetchFields() const override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    void ReachDestination() override;
    void PayForKill();
};

} // namespace TDCore
