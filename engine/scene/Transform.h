#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace engine {

class SceneObject;

/// Where an object is: y is up, angles are in degrees. World values are worked out when asked for.
class Transform {
public:
    explicit Transform(SceneObject& object) : object(object) {}
    Transform(const Transform&) = delete;

    const glm::vec3& LocalPosition() const { return position; }
    void SetLocalPosition(const glm::vec3& value);
    const glm::quat& LocalRotation() const { return rotation; }
    void SetLocalRotation(const glm::quat& value);
    const glm::vec3& LocalScale() const { return scale; }
    void SetLocalScale(const glm::vec3& value);
    void SetLocalScale(float value) { SetLocalScale(glm::vec3(value)); }

    /// Turns about z, then x, then y.
    glm::vec3 LocalAngles() const;
    void SetLocalAngles(const glm::vec3& degrees);

    glm::vec3 Position() const;
    void SetPosition(const glm::vec3& value);
    glm::quat Rotation() const;
    void SetRotation(const glm::quat& value);
    glm::vec3 Angles() const;
    void SetAngles(const glm::vec3& degrees);
    /// Exact unless a parent is both turned and scaled unevenly.
    glm::vec3 WorldScale() const;

    glm::vec3 Forward() const; ///< The world direction of the own z axis.
    glm::vec3 Right() const;
    glm::vec3 Up() const;
    void LookAt(const glm::vec3& target, const glm::vec3& up = {0, 1, 0});
    void Move(const glm::vec3& by) { SetPosition(Position() + by); } ///< In the world.
    void Turn(const glm::vec3& axis, float degrees);                 ///< About an own axis.

    glm::vec3 ToWorld(const glm::vec3& local) const;
    glm::vec3 ToLocal(const glm::vec3& world) const;
    const glm::mat4& Matrix() const; ///< From local to world.

    /// Grows with every change of the world place: lets others keep what they worked out from it.
    unsigned Version() const;

    static glm::quat FromAngles(const glm::vec3& degrees);
    static glm::vec3 ToAngles(const glm::quat& rotation);
    /// The rotation whose z axis points along a direction.
    static glm::quat Looking(const glm::vec3& direction, const glm::vec3& up = {0, 1, 0});

private:
    friend class SceneObject;
    friend class ObjectMaker;
    void Changed();

    SceneObject& object;
    glm::vec3 position{0};
    glm::quat rotation{1, 0, 0, 0};
    glm::vec3 scale{1};
    mutable glm::mat4 matrix{1};
    mutable bool stale = false;
    mutable bool versionSeen = false; ///< Of this one or of one below, since the last change.
    unsigned version = 0;
};

} // namespace engine
