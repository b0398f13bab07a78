#pragma once

#include "engine/values/Curve.h"
#include "game/battle/fight/Stepped.h"
#include "game/battle/units/shots/ShootObjectVisControl.h"
#include "game/battle/units/traps/TowerSnapshot.h"

#include <span>

namespace TDCore {

class AttackInfo;
class Unit;

/// Uses its abilities on creeps that step into it. Unless it is static, a trap is thrown onto the creeps' path. Traps
/// with special rules are derived classes, which the content names.
class TrapObject : public Stepped {
public:
    TrapObject() : Stepped(StepOrder::Traps) {}

    std::string name;
    float radius = 0.25f;    ///< Creeps within this distance have stepped into the trap.
    int maxHits = -1;        ///< The trap is used up after this many hits. If below 1, never.
    float spawnDuration = 2; ///< The usual lifetime in seconds. If 0 or less, until the trap is used up.
    bool affectBosses = true;
    bool overrideAOE = false;        ///< If true, abilities target the creep that is hit.
    bool staticTrapOverride = false; ///< If true, a tower's trap stays where it appears.
    float speed = 3;                 ///< The speed of the throw. `speedCurve` has a factor for each part of the flight.
    engine::Curve speedCurve{"0 1, 1 1"};
    float pathStepSize = 0.5f;
    int pathStepRandomShift = 2; ///< The larger this is, the further a thrown trap can fly.
    ShootObjectVisControl visControl;

    /// Starts a unit's trap, which fights with a `TowerSnapshot`.
    void InitTrap(Unit& source, std::span<const int> abilities, bool staticTrap, const AttackInfo* attack);

    /// Describes a trap without a unit. Only nukes fly to `target`.
    struct Placement {
        glm::vec3 target{0};
        bool isPlayer = true;
        int towerPerkLevel = 0, upgradeCount = 0;
        float spawnDuration = 2;
        bool staticTrap = false;
        const AttackInfo* attack = nullptr;
        std::optional<engine::Color> colour;
        std::span<const int> abilities;
        bool skillStrikes = false; ///< Whether the card's skill was triggered. The master rolls for this.
        /// Without an attack, this number from 0 to 99 makes both devices throw the trap to the same place.
        int mpRandomSeed = -1;
    };
    virtual void InitTrap(const Placement& placement);

    static const TrapObject* FindTemplate(const std::string& name);

    void OnStep() override;
    void Describe(engine::Fields& f) override;

protected:
    /// Returns where a trap that is thrown from `thrower` lands.
    virtual glm::vec3 FindTargetPosition(const glm::vec3& thrower);
    /// Called when a creep steps into the trap after it has landed.
    virtual void OnEnter(Unit& unit) { HitUnit(unit); }
    virtual void HitUnit(Unit& unit);
    /// Returns how many seconds the effects of the abilities last. If 0, they have their usual duration.
    virtual float EffectDuration() const { return 0; }
    virtual void DestroyTrap();

    /// Uses the abilities. Returns false if the trap doesn't react to the unit.
    bool TriggerHit(Unit& unit);
    void ReturnToPool();

    bool isPlayer = true;
    glm::vec3 targetPos{0};
    bool reachedTarget = false;
    bool destroyTrap = false; ///< Whether the trap has to end.
    int unitsHit = 0;
    float currentLifetime = 0;
    float duration = 0; ///< Seconds for this use. If 0 or less, until the trap is used up.

private:
    void Reset(const AttackInfo* attack);
    void Throw(const glm::vec3& thrower);
    void Fly(float seconds);
    void DetectEnteringUnits();

    TowerSnapshot::Shared towerSnapshot;
    std::vector<int> trapAbilities;
    std::vector<engine::Ref<Unit>> inside;
    int mpRandomSeed = -1;
    bool live = false;
    bool ending = false;
    float eta = 0, trapJourney = 0;
};

} // namespace TDCore
