#include "game/battle/board/UnitTower.h"

#include "engine/drawing/Audience.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/scripts/AbstractTowerScript.h"
#include "game/battle/waves/Path.h"

#include <cmath>

namespace TDCore {

/// Turns the upper part of the tower's figure towards the target, or towards the portal if there is none. It uses
/// `bossVisuals` while the tower hunts a boss or its skill is active, and `bossPerkVisuals` while both are true.
class TurnToTarget : public AbstractTowerScript {
public:
    float Damping = 2; ///< Higher values turn faster.
    /// The turret's pictures point up, with the axis in their centre.
    engine::Picture foot, turret, bossVisuals, bossPerkVisuals;
    float turretSize = 1.2f, axisHeight = 0.36f; ///< Relative to the figure's size.

    void OnLateUpdate() override {
        const Path* road = engine::Audience::IsThere() ? Path::OfSide(tower->IsPlayer) : nullptr;
        if (road == nullptr || !tower->renderObj || !tower->renderObj->IsActive()) return;
        const bool aims = tower->attackTarget && !tower->attackTarget->IsDestroyed();
        const glm::vec3 way = tower->Transform().ToLocal(aims ? tower->attackTarget->GetPos() : road->GetSpawnPoint());
        const float wanted = glm::degrees(std::atan2(way.x, way.z));
        const float part = upper ? std::min(Damping * engine::Time::Delta(), 1.0f) : 1;
        yaw += std::remainder(wanted - yaw, 360.0f) * part;
        if (!upper) upper = &Mount(*tower);
        Show(*upper);
    }

    void OnDragNDropCreated(UnitTower& preview) override { Show(Mount(preview)); }

    void Describe(engine::Fields& f) override {
        AbstractTowerScript::Describe(f);
        f("Damping", Damping)("foot", foot)("turret", turret);
        f("bossVisuals", bossVisuals)("bossPerkVisuals", bossPerkVisuals);
        f("turretSize", turretSize)("axisHeight", axisHeight);
    }

private:
    engine::SpriteRenderer& Mount(UnitTower& wearer) const {
        auto& figure = *wearer.renderObj->GetComponentInChildren<engine::SpriteRenderer>(true);
        figure.picture = foot;
        auto& mounted = *engine::SceneObject::Create("Turret", figure.object)->AddComponent<engine::SpriteRenderer>();
        mounted.order = figure.order + 1;
        return mounted;
    }

    void Show(engine::SpriteRenderer& mounted) const {
        const bool hunts = Sign().badge == TowerSign::Badge::Target, boosted = Sign().state == TowerSign::State::Lit;
        const engine::Picture& look = hunts && boosted ? bossPerkVisuals : hunts || boosted ? bossVisuals : turret;
        if (mounted.picture != look) mounted.picture = look;
        const glm::vec2 figure = mounted.object->Parent()->GetComponent<engine::SpriteRenderer>()->size;
        mounted.size = figure * turretSize;
        mounted.Transform().SetLocalPosition({0, axisHeight * figure.y, 0});
        mounted.Transform().SetLocalAngles({0, 0, -yaw});
    }

    engine::Ref<engine::SpriteRenderer> upper;
    float yaw = 0; ///< In degrees, clockwise. At 0, the turret points up.
};

static const engine::Registered<TurnToTarget> registeredTurnToTarget;

} // namespace TDCore
