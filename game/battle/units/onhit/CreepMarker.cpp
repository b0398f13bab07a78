/*
 * On a hit, attaches a pooled marker object to the creep as a child, at most one of each component
 * type, and hands it both units through `Init`. The two registered behaviours share this logic and
 * differ only in the field name that fills `marker`.
 */
#include "game/battle/units/onhit/CreepMarker.h"

#include "engine/core/Log.h"
#include "engine/scene/Layout.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {
namespace {

/// Attaches its marker to every creep that it hits, unless the creep has one.
class MarkingBehaviour : public OnHitBehaviour {
public:
    engine::TemplateName marker;

    void OnCreate() override {
        if (!marker) engine::Log::Warning("{}: Infect Object or Trap Object was not set", DebugName());
    }

    void OnHit(Unit& source, Unit& target, AttackInfo&) override {
        if (target.IsDestroyed() || !marker) return;
        const auto* wanted = (*marker).GetComponent<CreepMarker>();
        // Compares the type of the component, not the template, so two towers with different
        // templates of the same marker type don't both mark a creep. The template must carry a
        // `CreepMarker`, because `wanted` is dereferenced without a test.
        for (const CreepMarker* present : target.object->GetComponentsInChildren<CreepMarker>())
            if (&present->Type() == &wanted->Type()) return;
        engine::SceneObject* put = ObjectPoolManager::Spawn(*marker, target.GetPos());
        put->SetParent(target.object);
        put->GetComponent<CreepMarker>()->Init(source, target);
    }
};

/// Infected creeps leave a trap where they die.
class Infect : public MarkingBehaviour {
public:
    void Describe(engine::Fields& f) override {
        MarkingBehaviour::Describe(f);
        f("infectObjectPrefab", marker);
    }
};

/// Marked creeps bring hammers.
class Pinata : public MarkingBehaviour {
public:
    void Describe(engine::Fields& f) override {
        MarkingBehaviour::Describe(f);
        f("pinataObjectPrefab", marker);
    }
};

const engine::Registered<Infect> registeredInfect;
const engine::Registered<Pinata> registeredPinata;

} // namespace
} // namespace TDCore
