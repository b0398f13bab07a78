#include "engine/scene/Layout.h"
#include "engine/world/LineRenderer.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/battle/units/unit/Unit.h"

#include <algorithm>

namespace TDCore {

/// Every `laserInterval` shots, a laser starts at the target and moves in the target's walking direction. A trap that
/// moves with the laser does the damage.
class Laser : public OnHitBehaviour {
public:
    int laserInterval = 1; ///< In shots.
    float laserLength = 3;
    float laserTime = 1; ///< Seconds for the whole length.
    TemplateOf<TrapObject> laserObject;
    engine::TemplateName linePrefab{"battle/effects/LaserLine"};
    /// If true, a line shows first the laser's whole way, and then the way from the unit to the laser.
    bool visualizeLaserRange = false;

    void Describe(engine::Fields& f) override {
        OnHitBehaviour::Describe(f);
        f("laserInterval", laserInterval)("laserLength", laserLength)("laserTime", laserTime);
        f("laserObject", laserObject)("linePrefab", linePrefab)("visualizeLaserRange", visualizeLaserRange);
    }

    void OnShoot(Unit& source, Unit& target, AttackInfo&) override {
        if (++shots < laserInterval) return;
        shots = 0;
        if (!laserObject) {
            engine::Log::Warning("Laser works by dragging a trap object accross the area of effect. There is no trap "
                                 "set for this laser");
            return;
        }
        End();
        const glm::vec3 way = target.GetTargetPos() - target.GetPos();
        const float distance = glm::length(way);
        from = target.GetPos();
        to = from + (distance > 0.00001f ? way / distance : glm::vec3(0)) * laserLength;
        elapsed = 0;
        trap = ObjectPoolManager::Spawn(*laserObject->object, from)->GetComponent<TrapObject>();
        trap->InitTrap(source, source.Level().switchAbilityIDList, true, nullptr);
        if (!visualizeLaserRange || !linePrefab) return;
        line = ObjectPoolManager::Spawn(*linePrefab)->GetComponent<engine::LineRenderer>();
        line->points = {from, to};
    }

    void OnStep() override {
        if (!trap) return;
        if (!trap->object->IsActive()) { // it has expired, and may soon be reused by another tower
            trap = nullptr;
            return End();
        }
        elapsed += engine::Time::Delta();
        if (elapsed >= laserTime) return End();
        const glm::vec3 point = from + (to - from) * std::clamp(elapsed / laserTime, 0.0f, 1.0f);
        trap->Transform().SetPosition(point);
        if (line) line->points = {Transform().Position(), point};
    }

    void OnDisable() override { End(); }

private:
    void End() {
        if (trap) ObjectPoolManager::Unspawn(trap->object);
        if (line) ObjectPoolManager::Unspawn(line->object);
        trap = nullptr;
        line = nullptr;
    }

    int shots = 0;
    engine::Ref<TrapObject> trap;
    engine::Ref<engine::LineRenderer> line;
    glm::vec3 from{0}, to{0};
    float elapsed = 0;
};

static const engine::Registered<Laser> registeredLaser;

} // namespace TDCore
