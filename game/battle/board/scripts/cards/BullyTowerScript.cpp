#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/DamageBonusScript.h"

namespace TDCore {

/// Kills a creep if a hit would leave it below a certain share of its hit points.
class BullyTowerScript : public DamageBonusScript {
public:
    float bossFinisherFactor = 1; ///< Multiplies the kill threshold for bosses.

    void Describe(engine::Fields& f) override {
        DamageBonusScript::Describe(f);
        f("bossFinisherFactor", bossFinisherFactor);
    }

    float GetBonusDamage(float baseDamage, Unit& target) override {
        float share = CustomStat() / 100;
        if (target.isBoss) share = std::clamp(share * bossFinisherFactor, 0.0f, 1.0f);
        const float left = target.hp - baseDamage;
        const bool finishes = share * target.GetFullHP() > left;
        tower->showUniqueShootObject = finishes;
        return finishes ? std::max(left, 0.0f) : 0;
    }
};

static const engine::Registered<BullyTowerScript> registeredBullyTowerScript;

} // namespace TDCore
