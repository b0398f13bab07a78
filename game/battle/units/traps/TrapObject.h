#pragma once

#include "engine/values/Curve.h"
#include "game/battle/units/shots/ShootObjectVisControl.h"
#include "game/battle/units/traps/TowerSnapshot.h"
#include "game/battle/fight/Stepped.h"

#include <span>

namespace TDCore {

class AttackInfo;
class Unit;

/// Lies on the creeps' path and fires its abilities at whoever steps in. A trap tower throws it there; others appear
/// where they stay. A new kind of trap is a class of its own that the content names.
class TrapObject : public Stepped {
public:
    TrapObject() : Stepped(StepOrder::Traps) {}

    std::string name;
    float radius = 0.25f;    ///< Who comes this near steps in.
    int maxHits = -1;        ///< It is used up after so many; below 1: never.
    float spawnDuration = 2; ///< Seconds that it lasts; 0 or less: until it is used up.
    bool affectBosses = true;
    bool overrideAOE = false;        ///< Its abilities are for the one who stepped in, not for all around.
    bool staticTrapOverride = false; ///< It is never thrown.
    float speed = 3;                 ///< Of the throw, with a factor for each part of the way.
    engine::Curve speedCurve{"0 1, 1 1"};
    float pathStepSize = 0.5f;
    int pathStepRandomShift = 2; ///< It lands up to about so many steps from the point nearest to the tower.
    ShootObjectVisControl visControl;

    /// Thrown by a unit, in whose name it fights.
    void InitTrap(Unit& source, std::span<const int> abilities, bool staticTrap, const AttackInfo* attack);

    /// Without a unit: from where it is to a place.
    struct Placement {
        glm::vec3 target{0};
        bool isPlayer = true;
        int towerPerkLevel = 0, upgradeCount = 0;
        float spawnDuration = 2;
        bool staticTrap = false;
        const AttackInfo* attack = nullptr;
        std::optional<engine::Color> colour;
        std::span<const int> abilities;
        bool skillStrikes = false; ///< The master has rolled for the card's skill.
        int mpRandomSeed = -1;     ///< Without an attack: 0 to 99, lets both devices throw it to the same place.
    };
    virtual void InitTrap(const Placement& placement);

    static const TrapObject* FindTemplate(const std::string& name);

    void OnStep() override;
    void Describe(engine::Fields& f) override;

protected:
    /// Where a throw from there ends.
    virtual glm::vec3 FindTargetPosition(const glm::vec3& thrower);
    /// A unit steps into the settled trap.
    virtual void OnEnter(Unit& unit) { HitUnit(unit); }
    virtual void HitUnit(Unit& unit);
    /// How long the effects of its abilities last; 0: as the abilities say.
    virtual float EffectDuration() const { return 0; }
    virtual void DestroyTrap();

    /// Fires the abilities. False when the unit is none that the trap reacts to.
    bool TriggerHit(Unit& unit);
    void ReturnToPool();

    bool isPlayer = true;
    glm::vec3 targetPos{0};
    bool reachedTarget = false;
    bool destroyTrap = false; ///< It is to end.
    int unitsHit = 0;
    float currentLifetime = 0;
    float duration = 0; ///< Of this use; 0 or less: until it is used up.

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
