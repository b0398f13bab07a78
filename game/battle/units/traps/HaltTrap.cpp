/*
 * Waits for the first creep to enter, then hits the units in range at intervals until the trap is
 * destroyed. Later arrivals don't restart the timer.
 */
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/battle/units/unit/Unit.h"
#include "game/battle/units/unit/UnitList.h"

namespace TDCore {

/// Once a creep has stepped in, the trap repeatedly hits all creeps around it.
class HaltTrap : public TrapObject {
public:
    float overlapSphereRadius = 0.3f;
    float haltTick = 0.1f; ///< Seconds between hits.

    void Describe(engine::Fields& f) override {
        TrapObject::Describe(f);
        f("overlapSphereRadius", overlapSphereRadius)("haltTick", haltTick);
    }

    void OnEnable() override {
        TrapObject::OnEnable();
        // An object that is enabled again must wait for a new creep. `OnEnter` resets the timer.
        ticking = false;
    }

    void OnStep() override {
        TrapObject::OnStep();
        if (!ticking || destroyTrap) return;
        sinceTick += engine::Time::Delta();
        if (sinceTick <= haltTick) return;
        // Time beyond the interval is dropped. With steps of 0.04 s and a `haltTick` of 0.1, hits
        // come at every third step, 0.12 s apart.
        sinceTick = 0;
        UnitList near;
        ActiveUnits::GetUnitsWithinRange(*near, Transform().Position(), overlapSphereRadius, TargetGroup::All,
                                         isPlayer);
        for (Unit* unit : near) HitUnit(*unit);
    }

protected:
    void OnEnter(Unit&) override {
        if (ticking) return;
        ticking = true;
        sinceTick = 0;
    }

private:
    bool ticking = false;
    float sinceTick = 0;
};

static const engine::Registered<HaltTrap> registeredHaltTrap;

} // namespace TDCore
