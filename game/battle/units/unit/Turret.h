#pragma once

#include "engine/core/Routine.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Fields;
}

namespace TDCore {

class Unit;

/// Turns the part of a unit that aims.
class Turret {
public:
    explicit Turret(Unit& unit) : unit(unit) {}

    engine::Ref<engine::SceneObject> turretPivot, barrelPivot; ///< Both optional.
    bool aimInXAxis = true;
    bool snapAiming = true;
    float aimSpeed = 20;
    bool aimed = false;

    void Begin();
    void Aim();
    void SetAim(bool facesTarget) { aimed = facesTarget || snapAiming || !turretPivot; }
    bool IsShifted() const { return turretShifted; }
    /// Turns back to the resting position while there is no target.
    engine::Routine ResetAim();

    void Describe(engine::Fields& f);

private:
    void PitchBarrel(const glm::vec3& at);

    Unit& unit;
    glm::quat turretDefaultRot{1, 0, 0, 0}, barrelDefaultRot{1, 0, 0, 0};
    bool turretShifted = false;
};

/// Returns the angle between two rotations in degrees.
float AngleBetween(const glm::quat& a, const glm::quat& b);
/// Returns a rotation between `from` and `to`: `from` itself if `factor` is 0, and `to` if it is 1.
glm::quat Towards(const glm::quat& from, const glm::quat& to, float factor);

} // namespace TDCore
