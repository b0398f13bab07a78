/*
 * Plays a tower's animation and launches pooled shots that are only for show, one from each shoot
 * point. Both public functions choose a look and a duration and leave the rest to `Fire`. If no
 * look is set, the animation still plays but no shot appears.
 */
#include "game/battle/board/scripts/signs/MiscEffect.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/shots/ShootObject.h"

namespace TDCore {
namespace {

void ShowAt(UnitTower& tower, const ShootObject& look, engine::SceneObject& point, float seconds, bool alongRoad) {
    auto& shot = *ObjectPoolManager::Spawn(*look.object, point.transform.Position(), {1, 0, 0, 0}, seconds)
                      ->GetComponent<ShootObject>();
    shot.isShootObjectAOE = alongRoad;
    shot.InitShoot(AttackInfo::ForShow(tower), &point, {}, -1);
}

void Fire(UnitTower& tower, const ShootObject* look, float seconds, bool alongRoad) {
    if (look == nullptr) return;
    // With a spacing of 0.1, three points fire after 0, 0.1 and 0.2 seconds. With a spacing of 0,
    // all fire at once.
    float delay = 0;
    for (const auto& point : tower.attacks.shootPoint) {
        if (delay == 0) ShowAt(tower, *look, *point, seconds, alongRoad);
        else
            tower.CallLater(
                delay, [&tower, look, point, seconds, alongRoad] { ShowAt(tower, *look, *point, seconds, alongRoad); });
        delay += tower.attacks.shootPointSpacing;
    }
}

} // namespace

void FireMiscEffect(UnitTower& tower) {
    tower.animations.Play(UnitAnimation::Attack);
    // The unique look replaces an ordinary one and needs the flag; it doesn't stand in for a
    // missing one, as it does in `FireTimedEffect`.
    const bool isSpecial = tower.shootEffectObj && tower.showUniqueShootObject && tower.uniqueShootEffectObj;
    Fire(tower, (isSpecial ? tower.uniqueShootEffectObj : tower.shootEffectObj).Get(), tower.shootEffectDuration,
         false);
}

void FireTimedEffect(UnitTower& tower) {
    tower.animations.TileAnimationTrigger("EffectFire");
    Fire(tower, (tower.shootEffectObj ? tower.shootEffectObj : tower.uniqueShootEffectObj).Get(),
         tower.Level().timeTriggeredEffectDuration, tower.Level().isTimeEffectAOE);
}

} // namespace TDCore
