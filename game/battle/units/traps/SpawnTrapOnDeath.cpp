#include "game/battle/board/UnitTower.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/onhit/CreepMarker.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

/// Attached to an infected creep, and leaves a trap where it dies. The trap fights with a copy of the tower, because
/// the tower may be gone by then.
class SpawnTrapOnDeath : public CreepMarker {
public:
    TemplateOf<TrapObject> trapPrefab;

    void Describe(engine::Fields& f) override {
        CreepMarker::Describe(f);
        f("trapPrefab", trapPrefab);
    }

    void Init(Unit& source, Unit& creep) override {
        owner = creep.GetCreep();
        tower = TowerSnapshot::Of(source);
    }

    void OnDisable() override {
        CreepMarker::OnDisable();
        if (tower && owner && !owner->isReachedDestination && trapPrefab) LeaveTrap();
        owner = nullptr;
        tower = {};
        ObjectPoolManager::Unspawn(object);
    }

private:
    void LeaveTrap() {
        UnitTower& source = *tower->Get();
        const std::size_t level = std::min<std::size_t>(source.level, source.statsList.size() - 1);
        auto* trap = ObjectPoolManager::Spawn(*trapPrefab->object, Transform().Position())->GetComponent<TrapObject>();
        trap->InitTrap(source, source.statsList.at(level).switchAbilityIDList, true, nullptr);
    }

    engine::Ref<UnitCreep> owner;
    TowerSnapshot::Shared tower;
};

static const engine::Registered<SpawnTrapOnDeath> registeredSpawnTrapOnDeath;

} // namespace TDCore
