#include "game/battle/board/scripts/DamageBonusScript.h"

#include "game/battle/board/UnitTower.h"

namespace TDCore {

void DamageBonusScript::OnEnabled() {
    tower->AddDamageBonus(*this, [this](float baseDamage, Unit& target) { return GetBonusDamage(baseDamage, target); });
}

void DamageBonusScript::OnDisabled() { tower->RemoveDamageBonus(*this); }

} // namespace TDCore
