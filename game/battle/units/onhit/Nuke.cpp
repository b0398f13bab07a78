#include "engine/scene/ObjectFactory.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/units/databases/Database.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/shots/ShootObject.h"

#include <map>

namespace TDCore {

/// While `mergeAttackPending` is set, the tower fires a slow shot and disappears.
class Nuke : public OnHitBehaviour {
public:
    float shotSpeed = 1;

    void Describe(engine::Fields& f) override {
        OnHitBehaviour::Describe(f);
        f("shotSpeed", shotSpeed);
    }

    void OnShoot(Unit& source, Unit&, AttackInfo&) override {
        if (!source.mergeAttackPending) return;
        if (source.uniqueShootObject)
            source.uniqueShootObject = TemplateOf<ShootObject>(SlowCopyOf(source.uniqueShootObject.Get()));
        source.showUniqueShootObject = source.forceSwitchBehaviour = true;
    }

    void PostShot() override {
        auto* tower = GetComponent<UnitTower>();
        if (tower == nullptr || !tower->mergeAttackPending || !tower->forceSwitchBehaviour) return;
        tower->mergeAttackPending = tower->mergeAttackShotProcessed = false;
        tower->showUniqueShootObject = tower->forceSwitchBehaviour = false;
        TowerManager::RemoveTowerImmediate(*tower);
    }

private:
    /// Returns a slow copy of the shot, since other towers use the original, too. Keeps each copy for the next time.
    const ShootObject* SlowCopyOf(const ShootObject* shot) const {
        static std::map<const ShootObject*, const ShootObject*> slowCopies;
        if (const ShootObject* made = slowCopies[shot]) return made;
        auto* slow = engine::ObjectFactory::Copy(*shot->object, TemplateScene(), nullptr)->GetComponent<ShootObject>();
        slow->speed = shotSpeed;
        slowCopies[slow] = slow;
        return slowCopies[shot] = slow;
    }
};

static const engine::Registered<Nuke> registeredNuke;

} // namespace TDCore
