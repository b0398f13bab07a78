#pragma once

#include "game/battle/looks/VisualObject.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/shots/ShootObjectVisControl.h"
#include "game/battle/fight/Stepped.h"

#include <span>

namespace TDCore {

class OnHitBehaviour;

/// Carries an attack from a unit to its target and strikes there: a projectile with an arc, a beam, a delayed effect
/// or a bolt of lightning. Shots come from the object pool and go back to it.
class ShootObject : public Stepped {
    // First what every step of a flight reads, up to its speed.
    engine::Ref<Unit> tgtUnit;
    AttackPtr attackInfo;
    glm::vec3 targetPos{0};
    float tgtRadius = 0;
    float flightTime = 0;   ///< So far.
    float eta = 1;          ///< How long the flight of a projectile should take.
    float effElevation = 1; ///< The height of its arc.
    bool flying = false, ridesOnPoint = false;

public:
    ShootObject() : Stepped(StepOrder::Shots) {}

    enum class Type { Projectile, Beam, Effect, Lightning };

    Type type = Type::Projectile;
    float speed = 10; ///< Of a projectile.
    std::string name;
    float aimCooldown = 0;           ///< The unit doesn't turn for so long after this shot.
    bool attachToShootPoint = false; ///< Stays where it was fired from, also when that moves.
    VisualObject effectShoot;        ///< Shown where it starts.
    std::string shootSound;
    bool isShootObjectAOE = false; ///< Fired by an area tower: only its looks travel, along the path.

    // A projectile.
    float elevation = 2, falloffRange = 1; ///< Height of the arc, and how far it must fly for that.
    // A beam, or the wait of an effect.
    float beamDuration = 0.5f, startWidth = 0.25f;
    float effectDuration = 0.5f;
    // Lightning: steps of a length between arcLength * arcVariation and arcLength, bent aside by chance.
    float arcLength = 0.5f, arcVariation = 1;
    float lightningInaccuracy = 0.5f, randomRange = 1.5f;
    float timeOfZap = 0.25f, lightningWidth = 0.15f;
    float maxLgtDist = 1.5f; ///< Goes straight from here on.

    ShootObjectVisControl visControl;

    using Behaviours = std::span<const engine::Ref<OnHitBehaviour>>;
    /// Flies to the attack's target and strikes it.
    void InitShoot(const AttackPtr& attack, engine::SceneObject* point, Behaviours behaviours, int node);
    /// Only looks like it.
    void InitShoot(Unit* target, engine::SceneObject* point, Behaviours behaviours, int node);
    /// Flies to a place of the board and strikes whoever stands there then.
    void InitAltShoot(const AttackPtr& attack, engine::SceneObject* point, Behaviours behaviours, int node);

    /// Strikes its target now, wherever it is on its way.
    void HitImmediate();
    /// Degrees by which a barrel pitches for the arc of this shot; below 0 is upwards.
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
    /// Where the target's surface is, as seen from the shot.
    glm::vec3 TargetSurface() const;

    int tgtNode = -1;
    std::vector<engine::Ref<OnHitBehaviour>> onHitBehaviours;
    engine::Ref<engine::SceneObject> shootPoint;
    float zapTimer = 0;
};

} // namespace TDCore
