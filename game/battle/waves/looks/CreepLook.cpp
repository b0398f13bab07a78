#include "engine/world/SpriteRenderer.h"
#include "game/battle/match/GameController.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

/// Scales a creep's picture to the creep's size, keeps it upright for this device's player, and turns it to the side to
/// which the creep walks. Flying creeps hover above their shadow, and creeps that merge into the boss shrink.
class CreepLook : public engine::Component {
public:
    static constexpr float plainRadius = 0.25f; ///< The radius of a creep whose picture isn't scaled.
    static constexpr float hoverHeight = 0.2f;
    static constexpr float mergedSize = 0.7f, mergedAlpha = 0.5f;

    engine::Ref<engine::SpriteRenderer> sprite;
    engine::Ref<engine::SceneObject> body;

    void OnEnable() override {
        creep = object->GetComponentInParent<UnitCreep>();
        Transform().SetLocalScale(creep->unitRadius / plainRadius);
        Transform().SetLocalAngles({0, GameController::IsPlayerHost() ? 0 : 180, 0});
        body->transform.SetLocalPosition({0, 0, creep->flying ? hoverHeight : 0});
        sprite->color.a = 1;
        shownPace = -1;
    }

    void OnLateUpdate() override {
        const float pace = creep->IsStunned() ? 0 : std::sqrt(creep->currentSpeed); // slow creeps still move visibly
        if (std::exchange(shownPace, pace) != pace) creep->animations.PlayMove(pace);
        // While it walks up or down, the creep faces the board.
        const float x = creep->GetPos().x, ahead = creep->targetPos.x - creep->lastTargetPos.x;
        sprite->flipX = ((std::abs(ahead) > 1 ? ahead : -x) < 0) == GameController::IsPlayerHost();
        if (!creep->isMergingIntoBoss) return;
        const float progress = SpawnManager::Instance()->bosses.merge.Progress();
        Transform().SetLocalScale(creep->unitRadius / plainRadius * glm::mix(1.0f, mergedSize, progress));
        sprite->color.a = mergedAlpha;
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("sprite", sprite)("body", body);
    }

private:
    engine::Ref<UnitCreep> creep;
    float shownPace = -1;
};

static const engine::Registered<CreepLook> registeredCreepLook;

} // namespace TDCore
