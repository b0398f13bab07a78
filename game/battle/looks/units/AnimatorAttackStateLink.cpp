/*
 * Ties a particle system to one animator state: entering it shows and restarts the particles, and
 * leaving it hides their object. `animator` must be set, as `OnCreate` subscribes to it
 * unconditionally, whereas `system` may be empty.
 */
#include "engine/animation/Animator.h"
#include "engine/world/ParticleSystem.h"

namespace TDCore {

/// Plays particles while an animator is in a certain state.
class AnimatorAttackStateLink : public engine::Component {
public:
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::ParticleSystem> system;
    std::string state = "Attack";

    void OnCreate() override {
        animator->onEnter.Subscribe(this, [this](const std::string& entered) {
            if (entered != state || !system) return;
            system->object->SetActive(true);
            // Removes particles left from the previous time, so that each entry starts afresh.
            system->Clear();
            system->Play();
        });
        animator->onLeave.Subscribe(this, [this](const std::string& left) {
            if (left == state && system) system->object->SetActive(false);
        });
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("animator", animator)("system", system)("state", state);
    }
};

static const engine::Registered<AnimatorAttackStateLink> registeredAnimatorAttackStateLink;

} // namespace TDCore
