#pragma once

#include "engine/scene/SceneObject.h"
#include "game/battle/units/attack/AttackInfo.h"

#include <vector>

namespace TDCore {

class OnHitBehaviour;
class ShootObject;
class TrapObject;

/// Decides when a unit attacks, and fires the shots of an attack from its shoot points one after the other. If the
/// target is a unit, only the last shot carries the attack, and the others are for show.
class AttackCycle {
public:
    explicit AttackCycle(Unit& unit) : unit(unit) {}

    std::vector<engine::Ref<engine::SceneObject>> shootPoint;
    float shootPointSpacing = 0.2f;
    bool resetTargetOnAttack = false; ///< Whether the unit chooses a new target before every attack.
    bool targetReset = true;          ///< Whether the target was reset since the last attack.
    std::vector<engine::Ref<OnHitBehaviour>> onHitBehaviours;

    void Begin();
    /// Attacks if the unit is ready and has something to shoot at.
    void Attack();
    /// Updates the on-hit behaviours, and fires the shots that are due.
    void Advance(float seconds);
    void Stop() { sequences.clear(); }

    /// Throws the unit's trap once. Called for a merge.
    void MergeSpawnTrap();

    /// Fires a shot that bounces from one unit to another.
    void FireRicochet(const AttackPtr& attack, engine::SceneObject& from);
    void FireRicochetOnline(Unit& target, Unit& origin);

    // These handle the master's messages about ricochets and shots at nodes, on both devices.
    void FireRicochetRPC(Unit* target, Unit* origin, int randomSeed, int rpcAttackCount);
    void ShootTargetPosRPC(int targetNode, int randomSeed, int rpcAttackCount);

    void Describe(engine::Fields& f);

private:
    struct Sequence {
        AttackPtr attack;
        int node; ///< The node that the attack aims at if it has no target unit.
        float wait;
        std::size_t nextPoint = 0;
    };

    void AttackTarget(bool trackCount);
    void Shoot(AttackPtr attack);
    /// Fires the next shot, or returns true if all shots have already been fired.
    bool Continue(Sequence& sequence);
    void FireFrom(const Sequence& sequence, engine::SceneObject& point, bool carriesAttack);
    void FireTrap(const AttackInfo& attack);
    /// Every few attacks, switches the unit to its other behaviour for one attack.
    void UpdateSwitchedBehaviour(int attackNumber);
    void UseAmmo();
    const ShootObject* GetDesiredShootObject(const AttackInfo& attack) const;
    ShootObject* SpawnShot(const AttackInfo& attack, const glm::vec3& from);

    Unit& unit;
    std::vector<Sequence> sequences;
};

} // namespace TDCore
