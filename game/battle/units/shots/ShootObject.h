#pragma once

#include "game/battle/fight/Stepped.h"
#include "game/battle/looks/VisualObject.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/shots/ShootObjectVisControl.h"

#include <span>

namespace TDCore {

class OnHitBehaviour;

/// Carries an attack from a unit to its target and strikes there: a projectile with an arc, a beam, a delayed effect
/// or a bolt of lightning. Shots come from the object pool and go back to it.
class ShootObject : public Stepped {
    // The fields that every step of a flight reads come first, up to `speed`, so that they share cache lines.
    engine::Ref<Unit> tgtUnit;
    AttackPtr attackInfo;
    glm::vec3 targetPos{0};
    float tgtRadius = 0;
    float flightTime = 0;   ///< Seconds since the shot was fired.
    float eta = 1;          ///< How many seconds a projectile's flight should take.
    float effElevation = 1; ///< The height of a projectile's arc.
    bool flying = false, ridesOnPoint = false;

public:
    ShootObject() : Stepped(StepOrder::Shots) {}

    enum class Type { Projectile, Beam, Effect, Lightning };

    Type type = Type::Projectile;
    float speed = 10; ///< For projectiles, in units per second.
    std::string name;
    float aimCooldown = 0;           ///< Seconds in which the unit doesn't turn after this shot.
    bool attachToShootPoint = false; ///< If true, the shot follows the point from which it was fired.
    VisualObject effectShoot;        ///< Shown where the shot starts.
    std::string shootSound;
    /// Set for a shot that only shows a timed effect on a whole area. It travels along the path.
    bool isShootObjectAOE = false;

    // For projectiles.
    float elevation = 2, falloffRange = 1; ///< The arc's height, which is lower at distances below 1.5 * falloffRange.
    // A beam gets thinner for `beamDuration` seconds and then hits. An effect hits after `effectDuration` seconds.
    float beamDuration = 0.5f, startWidth = 0.25f;
    float effectDuration = 0.5f;
    // Lightning: drawn in steps between arcLength * arcVariation and arcLength long, which randomly change direction.
    float arcLength = 0.5f, arcVariation = 1;
    float lightningInaccuracy = 0.5f, randomRange = 1.5f;
    float timeOfZap = 0.25f, lightningWidth = 0.15f;
    float maxLgtDist = 1.5f; ///< Within this distance of the target, the bolt goes straight.

    ShootObjectVisControl visControl;

    using Behaviours = std::span<const engine::Ref<OnHitBehaviour>>;
    /// Flies to the attack's target and hits it.
    void InitShoot(const AttackPtr& attack, engine::SceneObject* point, Behaviours behaviours, int node);
    /// Flies to the target without hitting it: only for show.
    void InitShoot(Unit* target, engine::SceneObject* point, Behaviours behaviours, int node);
    /// Flies to a node of the board and hits the tower that is there on arrival.
    void InitAltShoot(const AttackPtr& attack, engine::SceneObject* point, Behaviours behaviours, int node);

    /// Hits the target now, however far away the shot still is.
    void HitImmediate();
    /// Returns the pitch in degrees that a barrel needs for this shot's arc. Values below 0 point upwards.
    float GetElevationAngle(const glm::vec3& from, const glm::vec3& to) const;

    bool IsFlying() const { return flying; }
    const AttackPtr& Attack() const { return attackInfo; }
    Unit* Source() const;

    static const ShootObject* FindTemplate(const std::string& name);

    void OnDisable() override;
    void OnStep() override;
    void PrefetchFields() const override;
    void PrefetchPointees() const override;
    void Describe(engine::Fields& f) override;

private:
    void Begin(Unit* target, int node);
    float ArcHeight(float distance) const;
    void Fly(float seconds);
    void Shine();
    void Zap(float seconds);
    void DrawBolt(std::vector<glm::vec3>& line, const glm::vec3& end) const;
    void Strike(const glm::vec3& position);
    void StrikeTower();
    void Deliver();
    void ReturnToPool();
    /// Returns the point on the target's surface that is nearest to the shot.
    glm::vec3 TargetSurface() const;

    int tgtNode = -1;
    std::vector<engine::Ref<OnHitBehaviour>> onHitBehaviours;
    engine::Ref<engine::SceneObject> shootPoint;
    float zapTimer = 0;
    float drawnSize = 1; ///< Share of the full size. Below 1 if many shots fly.
};

} // namespace TDCore
