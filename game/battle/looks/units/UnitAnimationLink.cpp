/*
 * Forwards each trigger string that the parent unit raises to the animator on the same object, for
 * as long as this component is enabled.
 */
#include "engine/animation/Animator.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

/// Passes a unit's animation triggers on to the animator of one of its parts.
class UnitAnimationLink : public engine::Component {
public:
    using Needs = engine::Animator;

    void OnCreate() override { unit = object->GetComponentInParent<Unit>(); }
    void OnEnable() override {
        // The subscription captures this raw pointer, so it mustn't outlive the animator;
        // OnDisable ends it.
        auto* animator = GetComponent<engine::Animator>();
        // Restarts first, so that a reused part doesn't continue its previous animation.
        animator->Restart();
        if (unit)
            unit->animations.TileAnimationTrigger.Subscribe(
                this, [animator](const std::string& trigger) { animator->SetTrigger(trigger); });
    }
    void OnDisable() override {
        if (unit) unit->animations.TileAnimationTrigger.Unsubscribe(this);
    }

private:
    engine::Ref<Unit> unit;
};

static const engine::Registered<UnitAnimationLink> registeredUnitAnimationLink;

} // namespace TDCore
