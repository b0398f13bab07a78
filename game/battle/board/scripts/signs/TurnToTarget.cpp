#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/AbstractTowerScript.h"
#include "game/battle/waves/Path.h"
#include "engine/drawing/Audience.h"

namespace TDCore {

/// The tower's figure faces its target, or without one the portal, and tilts towards it as far as a figure can that
/// stands on its tile. It is drawn looking to the right.
class TurnToTarget : public AbstractTowerScript {
public:
    float Damping = 8;       ///< The higher, the sooner it has turned.
    float steepestTilt = 18; ///< Degrees.

    void OnLateUpdate() override {
        if (!engine::Audience::IsThere()) return;
        const Path* road = Path::OfSide(tower->IsPlayer);
        if (road == nullptr || !tower->renderObj || !tower->renderObj->IsActive()) return;
        if (!figure) figure = tower->renderObj->GetComponentInChildren<engine::SpriteRenderer>();
        const bool aims = tower->attackTarget && !tower->attackTarget->IsDestroyed();
        const glm::vec3 way = tower->Transform().ToLocal(aims ? tower->attackTarget->GetPos() : road->GetSpawnPoint());
        figure->flipX = way.x < 0;
        const float rise = glm::degrees(std::atan2(way.z, std::abs(way.x)));
        const float wanted = std::clamp(rise, -steepestTilt, steepestTilt) * (figure->flipX ? 1 : -1);
        tilt = glm::mix(tilt, wanted, std::min(Damping * engine::Time::Delta(), 1.0f));
        figure->Transform().SetLocalAngles({90, tilt, 0});
    }

    void Describe(engine::Fields& f) override {
        AbstractTowerScript::Describe(f);
        f("Damping", Damping)("steepestTilt", steepestTilt);
    }

private:
    engine::Ref<engine::SpriteRenderer> figure;
    float tilt = 0;
};

static const engine::Registered<TurnToTarget> registeredTurnToTarget;

} // namespace TDCore
