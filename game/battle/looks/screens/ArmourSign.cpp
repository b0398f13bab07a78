#include "engine/animation/Animator.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/units/attack/UnitLevel.h"

namespace TDCore {

/// Shows a sign at the beginning of each wave if the creeps are armoured.
class ArmourSign : public engine::Component {
public:
    using Needs = engine::Animator;

    void OnCreate() override {
        onNewWaveE.Subscribe(this, [this](int) {
            if (UnitLevel::AreCreepsArmored()) GetComponent<engine::Animator>()->SetTrigger("Defense");
        });
    }
};

static const engine::Registered<ArmourSign> registeredArmourSign;

} // namespace TDCore
