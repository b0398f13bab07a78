#include "engine/animation/Animator.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

/// Lets the animator on a part of a unit hear what happens to the unit.
class UnitAnimationLink : public engine::Component {
public:
    using Needs = engine::Animator;

    void OnCreate() override { unit = object->GetComponentInParent<Unit>(); }
    void OnEnable() override {
        auto* animator = GetComponent<engine::Animator>();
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
