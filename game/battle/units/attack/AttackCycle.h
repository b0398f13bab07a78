#pragma once

#include "engine/scene/SceneObject.h"
#include "game/battle/units/attack/AttackInfo.h"

#include <vector>

namespace TDCore {

class OnHitBehaviour;
class ShootObject;
class TrapObject;

/// When a unit attacks, with which numbers, and the shots that leave its shoot points one after the other. Only the
/// last of them carries the attack; the others are for show.
class AttackCycle {
public:
    explicit AttackCycle(Unit& unit) : unit(unit) {}

    std::vector<engine::Ref<engine::SceneObject>> shootPoint;
    float shootPointSpacing = 0.2f;
    bool resetTargetOnAttack = false; ///< Chooses a new target before every attack.
    bool targetReset = true;          ///< And may do it now.
    std::vector<engine::Ref<OnHitBehaviour>> onHitBehaviours;

    void Begin();
    /// Attacks if it is time to.
    void Attack();
    /// Continues the shots that are under way.
    void Advance(float seconds);
    void Stop() { sequences.clear(); }

    /// Throws the unit's trap once, because of a merge.
    void MergeSpawnTrap();

    /// A shot that goes on from one unit to another.
    void FireRicochet(const AttackPtr& attack, engine::SceneObject& from);
    void FireRicochetOnline(Unit& target, Unit& origin);

    // What the other device of a match asks for.
    void FireRicochetRPC(Unit* target, Unit* origin, int randomSeed, int rpcAttackCount);
    void ShootTargetPosRPC(int targetNode, int randomSeed, int rpcAttackCount);

    void Describe(engine::Fields& f);

private:
    struct Sequence {
        AttackPtr attack;
        int node; ///< The place on the board that it aims at, when it has no unit.
        float wait;
        std::size_t nextPoint = 0;
    };

    void AttackTarget(bool trackCount);
    void Shoot(AttackPtr attack);
    /// Lets the next shot go. True when it was the last.
    bool Continue(Sequence& sequence);
    void FireFrom(const Sequence& sequence, engine::SceneObject& point, bool carriesAttack);
    void FireTrap(const AttackInfo& attack);
    /// Whether the unit acts in its other way, as it does every few attacks.
    void UpdateSwitchedBehaviour(int attackNumber);
    void UseAmmo();
    const ShootObject* GetDesiredShootObject(const AttackInfo& attack) const;
    ShootObject* SpawnShot(const AttackInfo& attack, const glm::vec3& from);

    Unit& unit;
    std::vector<Sequence> sequences;
};

} // namespace TDCore
