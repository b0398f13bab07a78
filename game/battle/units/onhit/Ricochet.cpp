/*
 * Lets a hit start further shots from the creep that was hit. `OnHit` collects the other units on
 * the target's side, then makes up to `ricochetCount` attempts, each with its own roll and a
 * random choice. In a multiplayer game only the master client fires the bounces.
 */
#include "game/battle/match/GameController.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/unit/Unit.h"
#include "game/battle/units/unit/UnitList.h"
#include "game/opponents/CassetteController.h"

namespace TDCore {

/// A shot may bounce from the creep that it hit to other creeps.
class Ricochet : public OnHitBehaviour {
public:
    int ricochetCount = 1;
    int ricochetPercent = 0;
    int levelRequired = 0;
    bool requireSwitchedShot = false;

    void Describe(engine::Fields& f) override {
        OnHitBehaviour::Describe(f);
        f("ricochetCount", ricochetCount)("ricochetPercent", ricochetPercent)("levelRequired", levelRequired);
        f("requireSwitchedShot", requireSwitchedShot);
    }

    // A bounced shot doesn't carry this behaviour, so it can't bounce again and start an endless
    // chain.
    bool ApplyToRicochet() const override { return false; }

    void OnHit(Unit& source, Unit& target, AttackInfo& attack) override {
        if (source.level < levelRequired || (requireSwitchedShot && !attack.switchedBehaviour)) return;
        UnitList candidates;
        for (Unit* unit : ActiveUnits::GetActiveUnitList())
            if (unit->IsPlayer == target.IsPlayer && unit != &target) candidates->push_back(unit);

        engine::Random& random = CassetteController::GetRandom(source.IsPlayer, target.isBoss);
        for (int attempt = 0; attempt < ricochetCount && !candidates.empty(); ++attempt) {
            // A failed roll uses up its attempt: at 30 percent, a 45 fails and a 12 bounces.
            if (random.Range(0, 100) > ricochetPercent) continue;
            const auto chosen = candidates->begin() + random.Range(0, static_cast<int>(candidates.size()));
            Unit& next = **chosen;
            // A chosen creep leaves the list, so one hit can't send two bounces to it. If the list
            // runs empty, the remaining attempts are dropped.
            candidates->erase(chosen);
            if (!GameController::IsMultiplayerGame())
                source.attacks.FireRicochet(AttackInfo::FromUnit(source, next, true), *target.object);
            else if (GameController::IsMasterClient()) source.attacks.FireRicochetOnline(next, target);
        }
    }
};

static const engine::Registered<Ricochet> registeredRicochet;

} // namespace TDCore
