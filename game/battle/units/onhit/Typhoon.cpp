/*
 * Switches a tower between two shots, depending on its phase, and turns its attacks into critical
 * ones in the last phase. `OnCreate` remembers the normal shot, because `OnShoot` overwrites the
 * tower's field each time.
 */
#include "game/battle/board/UnitTower.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/attack/UnitLevel.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"

#include <algorithm>

namespace TDCore {

/// Makes all shots of a tower critical while its `SaiyanScript` is in the third phase.
class Typhoon : public OnHitBehaviour {
public:
    TemplateOf<ShootObject> typhoonShootObject;

    void Describe(engine::Fields& f) override {
        OnHitBehaviour::Describe(f);
        f("typhoonShootObject", typhoonShootObject);
    }

    void OnCreate() override {
        if (const auto* tower = GetComponent<UnitTower>()) originalShootObject = tower->uniqueShootObject;
    }

    void OnShoot(Unit& source, Unit& target, AttackInfo& attack) override {
        const UnitTower* tower = source.GetTower();
        const bool raging = tower != nullptr && tower->isSuperSaiyan && tower->isSuperSaiyan2;
        source.uniqueShootObject = raging ? typhoonShootObject : originalShootObject;
        // An attack that is already critical keeps its damage, so the factor isn't applied twice.
        if (!raging || attack.critical) return;
        const float own = target.GetImmunedToCrit() ? 0 : source.Get(&Stats::critMultiplier);
        const float factor = own + UnitLevel::CritMultiplier(source.IsPlayer) - 1;
        attack.critical = true;
        // With 0.5 from the tower and 2 from the level, the factor is 1.5, and 100 damage becomes
        // 150. A factor below 1 leaves the damage at 100.
        attack.damage = std::max(attack.damage, attack.damage * factor);
        attack.aoeDamageBase *= factor;
    }

private:
    TemplateOf<ShootObject> originalShootObject;
};

static const engine::Registered<Typhoon> registeredTyphoon;

} // namespace TDCore
