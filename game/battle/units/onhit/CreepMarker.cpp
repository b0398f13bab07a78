#include "game/battle/units/onhit/CreepMarker.h"

#include "engine/core/Log.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

void MarkingBehaviour::OnCreate() {
    if (!Marker()) engine::Log::Warning("{}: Infect Object or Trap Object was not set", DebugName());
}

void MarkingBehaviour::OnHit(Unit& source, Unit& target, AttackInfo&) {
    if (target.IsDestroyed() || !Marker()) return;
    const auto* wanted = (*Marker()).GetComponent<CreepMarker>();
    for (const CreepMarker* present : target.object->GetComponentsInChildren<CreepMarker>())
        if (&present->Type() == &wanted->Type()) return;
    engine::SceneObject* marker = ObjectPoolManager::Spawn(*Marker(), target.GetPos());
    marker->SetParent(target.object);
    marker->GetComponent<CreepMarker>()->Init(source, target);
}

namespace {

/// Infected creeps leave a trap where they die.
class Infect : public MarkingBehaviour {
public:
    engine::TemplateName infectObjectPrefab;
    void Describe(engine::Fields& f) override {
        MarkingBehaviour::Describe(f);
        f("infectObjectPrefab", infectObjectPrefab);
    }

protected:
    const engine::TemplateName& Marker() const override { return infectObjectPrefab; }
};

/// Marked creeps pay out while they live.
class Pinata : public MarkingBehaviour {
public:
    engine::TemplateName pinataObjectPrefab;
    void Describe(engine::Fields& f) override {
        MarkingBehaviour::Describe(f);
        f("pinataObjectPrefab", pinataObjectPrefab);
    }

protected:
    const engine::TemplateName& Marker() const override { return pinataObjectPrefab; }
};

const engine::Registered<Infect> registeredInfect;
const engine::Registered<Pinata> registeredPinata;

} // namespace
} // namespace TDCore
