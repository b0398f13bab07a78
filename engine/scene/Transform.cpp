/*
 * Converts between a transform's local values and its place in the world, and between quaternions
 * and angles in degrees. Position, rotation and scale are stored relative to the parent. World
 * rotation and scale are worked out along the chain of parents at each call, while the matrix is
 * cached and rebuilt only after a change.
 */
#include "engine/scene/Transform.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/trigonometric.hpp>
#include <utility>

namespace engine {

glm::vec3 Transform::LocalAngles() const { return ToAngles(rotation); }
void Transform::SetLocalAngles(const glm::vec3& degrees) { SetLocalRotation(FromAngles(degrees)); }

void Transform::CheckMatrix() const {
    checkedAt = changes;
    // The matrix depends on this transform and its parent, so the later of their two change
    // numbers counts. With 7 here and 9 at the parent, it is rebuilt unless `matrixAt` is already
    // 9.
    const std::uint64_t latest = parent != nullptr ? std::max(changedAt, parent->Version()) : changedAt;
    if (std::exchange(matrixAt, latest) == latest) return;
    const glm::mat3 turned = glm::mat3_cast(rotation);
    // Points are scaled first, then rotated, then moved. Without rotation, a scale of 2 and a
    // position of 5 on x take the point 1 to 7.
    const glm::mat4 local(glm::vec4(turned[0] * scale.x, 0), glm::vec4(turned[1] * scale.y, 0),
                          glm::vec4(turned[2] * scale.z, 0), glm::vec4(position, 1));
    matrix = parent != nullptr ? parent->matrix * local : local;
}

glm::quat Transform::Rotation() const { return parent != nullptr ? parent->Rotation() * rotation : rotation; }
void Transform::SetRotation(const glm::quat& value) {
    // Cancels the parent's rotation: below a parent turned by 30 degrees around y, a world angle
    // of 90 is stored as 60.
    SetLocalRotation(parent != nullptr ? glm::inverse(parent->Rotation()) * value : value);
}
glm::vec3 Transform::Angles() const { return ToAngles(Rotation()); }
void Transform::SetAngles(const glm::vec3& degrees) { SetRotation(FromAngles(degrees)); }

// Multiplies axis by axis and ignores rotations in between.
glm::vec3 Transform::WorldScale() const { return parent != nullptr ? parent->WorldScale() * scale : scale; }

glm::vec3 Transform::Forward() const { return Rotation() * glm::vec3(0, 0, 1); }
glm::vec3 Transform::Right() const { return Rotation() * glm::vec3(1, 0, 0); }
glm::vec3 Transform::Up() const { return Rotation() * glm::vec3(0, 1, 0); }

void Transform::LookAt(const glm::vec3& target, const glm::vec3& up) { SetRotation(Looking(target - Position(), up)); }
void Transform::Turn(const glm::vec3& axis, float degrees) {
    // The new rotation is multiplied on the right, so `axis` is in the object's own directions. It
    // can have any length except zero.
    SetLocalRotation(rotation * glm::angleAxis(glm::radians(degrees), glm::normalize(axis)));
}

glm::vec3 Transform::ToWorld(const glm::vec3& local) const { return glm::vec3(Matrix() * glm::vec4(local, 1)); }
glm::vec3 Transform::ToLocal(const glm::vec3& world) const {
    // The inverse exists only if no scale along the chain is 0.
    return glm::vec3(glm::affineInverse(Matrix()) * glm::vec4(world, 1));
}

glm::quat Transform::FromAngles(const glm::vec3& degrees) {
    const glm::vec3 half = glm::radians(degrees) * 0.5f;
    const glm::quat x(std::cos(half.x), std::sin(half.x), 0, 0);
    const glm::quat y(std::cos(half.y), 0, std::sin(half.y), 0);
    const glm::quat z(std::cos(half.z), 0, 0, std::sin(half.z));
    // Rotates around z first, then x, then y. `ToAngles` relies on this order.
    return y * x * z;
}

glm::vec3 Transform::ToAngles(const glm::quat& rotation) {
    const glm::mat3 m = glm::mat3_cast(rotation);
    // Rounding can push the value slightly past 1, where `asin` would return NaN.
    const float sinX = glm::clamp(-m[2][1], -1.0f, 1.0f);
    glm::vec3 angles;
    // x comes out between -90 and 90, so angles may read back differently: (100, 0, 0) returns as
    // (80, 180, 180), which is the same rotation.
    angles.x = std::asin(sinX);
    if (std::abs(sinX) < 0.99999f) {
        angles.y = std::atan2(m[2][0], m[2][2]);
        angles.z = std::atan2(m[0][1], m[1][1]);
    } else { // looking straight up or down: y and z rotate around the same axis
        // The whole turn goes into y. With x at 90, y = 50 and z = 20 become y = 30 and z = 0.
        angles.y = std::atan2(-m[0][2], m[0][0]);
        angles.z = 0;
    }
    angles = glm::degrees(angles);
    for (int i = 0; i < 3; ++i)
        if (angles[i] < 0) angles[i] += 360; // keeps the angles between 0 and 360
    return angles;
}

glm::quat Transform::Looking(const glm::vec3& direction, const glm::vec3& up) {
    const float length = glm::length(direction);
    // Written this way, the test also catches NaN. Without a direction, the result is no rotation.
    if (!(length > 1e-9f)) return {1, 0, 0, 0};
    const glm::vec3 z = direction / length;
    glm::vec3 x = glm::cross(up, z);
    // If `up` is parallel to the direction, the cross product vanishes, so an axis that is clearly
    // not parallel replaces it.
    if (glm::length(x) < 1e-6f) x = glm::cross(std::abs(z.y) > 0.9f ? glm::vec3(0, 0, 1) : glm::vec3(0, 1, 0), z);
    x = glm::normalize(x);
    return glm::normalize(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}

} // namespace engine
