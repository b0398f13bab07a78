#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/DamageBonusScript.h"
#include "game/battle/perks/skills/markers/BallistaDamageBoost.h"

namespace TDCore {

/// Multiplies its damage to bosses. With its skill, all its damage is multiplied as well while the side has enough
/// towers of this card.
class BossSlayerTower : public DamageBonusScript {
public:
    TemplateOf<ShootObject> bossSO, bossPerkSO; ///< Its shot at a boss, without and with the skill's boost.

    void Describe(engine::Fields& f) override {
        DamageBonusScript::Describe(f);
        f("bossSO", bossSO)("bossPerkSO", bossPerkSO);
    }

    void OnBoardChanged() override {
        const auto* skill = Skill<BallistaDamageBoost>();
        boost = skill != nullptr ? skill->GetDamageBoost(CountOwnKind()) : 1;
        SetSkillActs(boost > 1);
        Sign().state = boost > 1 ? TowerSign::State::Lit : TowerSign::State::Plain;
    }

    void OnStep() override {
        const bool hunts = tower->attackTarget && tower->attackTarget->isBoss;
        Sign().badge = hunts ? TowerSign::Badge::Target : TowerSign::Badge::None;
    }

    float GetBonusDamage(float baseDamage, Unit& target) override {
        tower->showUniqueShootObject = target.isBoss;
        tower->uniqueShootObject = boost > 1 ? bossPerkSO : bossSO;
        const float onBoss = target.isBoss ? (CustomStat() - 1) * baseDamage : 0;
        return std::max(onBoss + (onBoss + baseDamage) * (boost - 1), 0.0f);
    }

private:
    float boost = 1;
};

static const engine::Registered<BossSlayerTower> registeredBossSlayerTower;

} // namespace TDCore
