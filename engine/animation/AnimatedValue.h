#pragma once

#include "engine/core/Ref.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <string>

namespace engine {

class Component;
class SceneObject;

/// A property that animation clips change, and its original value.
class AnimatedValue {
public:
    /// Logs a warning if there is no such object or field. Writing the value then has no effect.
    AnimatedValue(SceneObject& root, const std::string& path, const std::string& property);

    bool Is(const std::string& wantedPath, const std::string& wantedProperty) const {
        return path == wantedPath && property == wantedProperty;
    }
    /// Whether the animator's current state uses this property, and whether the previous one did.
    bool inUse = false, wasInUse = false;

    /// Stores the current value for `Restore`. Clips move, turn and scale the object relative to this value.
    void Remember();
    void Write(const glm::vec4& value, const std::string& text);
    void Restore();

private:
    enum class Kind { Nothing, Move, MoveRect, Turn, Scale, Active, Floats, Flag, Text };

    void FindField();
    void MoveRect(const glm::vec3& offset);
    void WriteFloats(const glm::vec4& value);
    void WriteText(const std::string& text);

    // The fields that most writes need are next to each other, so that they share cache lines.
    Kind kind = Kind::Nothing;
    Ref<SceneObject> object;
    glm::vec4 rest{0};
    void* field = nullptr; // a field of `component`
    Ref<Component> component;
    int count = 0;          // number of floats
    glm::vec2 lastPlace{0}; // a UI rectangle's position after the last `Remember` or `Write`
    std::string path, property;
    std::string fieldName; // the property without a component's name: "enabled" for "Image.enabled"
    std::string restText, lastText;
};

} // namespace engine
