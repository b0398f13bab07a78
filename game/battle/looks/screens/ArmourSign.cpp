#include "engine/animation/Animator.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/units/attack/UnitLevel.h"

namespace TDCore {

/// Shows at the beginning of each wave that the creeps are armoured, because they have outgrown the towers.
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
