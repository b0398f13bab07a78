#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"

#include <algorithm>

namespace TDCore {

/// Lets a tower's figure crouch just before it shoots, and pushes it away from its target when it does. It only reads
/// the tower's cooldown, so it never changes when the shot comes.
class TowerPose : public engine::Component {
public:
    float crouchSeconds = 0.16f, crouchDepth = 0.14f;
    float recoilSeconds = 0.16f, recoilDistance = 0.07f;

    void OnCreate() override {
        tower = object->GetComponentInParent<UnitTower>();
        rest = Transform().LocalPosition();
        tower->animations.TileAnimationTrigger.Subscribe(this, [this](const std::string& trigger) {
            if (trigger == "Attack") Recoil();
        });
    }

    void OnLateUpdate() override {
        const bool aims = tower->attackTarget && tower->cooldown > 0 && GameControl::IsGamePlaying();
        const float crouch = aims ? crouchDepth * std::max(1 - tower->cooldown / crouchSeconds, 0.0f) : 0;
        recoil = std::max(recoil - engine::Time::Delta() / recoilSeconds, 0.0f);
        const bool rests = crouch == 0 && recoil == 0;
        if (std::exchange(rested, rests) && rests) return;
        const float stretch = recoil * recoil * crouchDepth - crouch;
        Transform().SetLocalScale({1 - stretch / 2, 1, 1 + stretch});
        Transform().SetLocalPosition(rest + away * (recoil * recoilDistance));
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("crouchSeconds", crouchSeconds)("crouchDepth", crouchDepth)("recoilSeconds", recoilSeconds);
        f("recoilDistance", recoilDistance);
    }

private:
    void Recoil() {
        recoil = 1;
        const glm::vec3 way =
            tower->attackTarget ? tower->Transform().ToLocal(tower->attackTarget->GetPos()) : glm::vec3(0);
        away = way != glm::vec3(0) ? -glm::normalize(way) : way;
    }

    engine::Ref<UnitTower> tower;
    glm::vec3 rest{0}, away{0};
    float recoil = 0; ///< Falls from 1 to 0 after a shot.
    bool rested = true;
};

static const engine::Registered<TowerPose> registeredTowerPose;

} // namespace TDCore
