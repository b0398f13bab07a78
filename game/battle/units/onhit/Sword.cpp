/*
 * Rolls on each hit and, if `customStat` is above the number, asks the `SwordMaker` on the
 * attacker to create the sword.
 */
#include "game/battle/units/onhit/Sword.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/opponents/CassetteController.h"

namespace TDCore {

static const engine::Registered<Sword> registeredSword;

void Sword::OnHit(Unit& source, Unit& target, AttackInfo&) {
    const int number = CassetteController::GetRandom(source.IsPlayer, SpawnManager::IsBossWave()).Range(0, 100);
    const UnitTower* tower = source.GetTower();
    // The roll comes before these checks, so a tower in its alternative version uses up a random
    // number too.
    if (!(source.Get(&Stats::customStat) > static_cast<float>(number)) || tower == nullptr || tower->isAltVersion)
        return;
    if (auto* maker = source.GetComponent<SwordMaker>()) maker->CreateOnHitSword(target.GetPos(), target.isBoss);
}

} // namespace TDCore
