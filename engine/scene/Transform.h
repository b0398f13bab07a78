#pragma once

#include <cstdint>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace engine {

/// An object's position, rotation and scale. y is up, and angles are in degrees. World values are calculated on demand.
class Transform {
public:
    Transform() = default;
    Transform(const Transform&) = delete;

    const Transform* Parent() const { return parent; }

    const glm::vec3& LocalPosition() const { return position; }
    void SetLocalPosition(const glm::vec3& value) { Set(position, value); }
    const glm::quat& LocalRotation() const { return rotation; }
    void SetLocalRotation(const glm::quat& value) { Set(rotation, value); }
    const glm::vec3& LocalScale() const { return scale; }
    void SetLocalScale(const glm::vec3& value) { Set(scale, value); }
    void SetLocalScale(float value) { SetLocalScale(glm::vec3(value)); }

    /// These angles rotate around z first, then x, then y.
    glm::vec3 LocalAngles() const;
    void SetLocalAngles(const glm::vec3& degrees);

    glm::vec3 Position() const { return parent != nullptr ? glm::vec3(Matrix()[3]) : position; }
    void SetPosition(const glm::vec3& value) { SetLocalPosition(parent != nullptr ? parent->ToLocal(value) : value); }
    glm::quat Rotation() const;
    void SetRotation(const glm::quat& value);
    glm::vec3 Angles() const;
    void SetAngles(const glm::vec3& degrees);
    /// Returns the scale in the world. It may be inexact if an ancestor is scaled unevenly.
    glm::vec3 WorldScale() const;

    glm::vec3 Forward() const; ///< The direction of the object's z axis in the world.
    glm::vec3 Right() const;
    glm::vec3 Up() const;
    void LookAt(const glm::vec3& target, const glm::vec3& up = {0, 1, 0});
    void Turn(const glm::vec3& axis, float degrees); ///< `axis` is in the object's own coordinates.

    glm::vec3 ToWorld(const glm::vec3& local) const;
    glm::vec3 ToLocal(const glm::vec3& world) const;
    /// Returns the matrix from local to world coordinates.
    const glm::mat4& Matrix() const {
        if (checkedAt != changes) CheckMatrix();
        return matrix;
    }

    /// Increases whenever the position, rotation or scale in the world changes. Until the number changes, code can keep
    /// what it has calculated from them.
    std::uint64_t Version() const {
        Matrix();
        return matrixAt;
    }

    static glm::quat FromAngles(const glm::vec3& degrees);
    static glm::vec3 ToAngles(const glm::quat& rotation);
    /// Returns the rotation whose z axis points in `direction`.
    static glm::quat Looking(const glm::vec3& direction, const glm::vec3& up = {0, 1, 0});

private:
    friend class SceneObject;
    template <class T> void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        Changed();
    }
    /// Doesn't notify children. They compare versions when their matrix is needed.
    void Changed() { changedAt = ++changes; }
    void CheckMatrix() const;

    inline static std::uint64_t changes = 0; // counts the changes of all transforms

    // The fields that moving an object needs come first, so that they share cache lines.
    const Transform* parent = nullptr;
    std::uint64_t changedAt = 0;
    glm::vec3 position{0}, scale{1};
    glm::quat rotation{1, 0, 0, 0};
    mutable std::uint64_t checkedAt = 0;
    mutable std::uint64_t matrixAt = 0; // version of the last change, here or above, that the matrix includes
    mutable glm::mat4 matrix{1};
};

} // namespace engine
