#pragma once

#include "engine/core/Ref.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <string>

namespace engine {

class Component;
class SceneObject;

/// One thing that clips change about an object, and how it was before.
class AnimatedValue {
public:
    /// Without a component of that field, nothing happens. It is logged.
    AnimatedValue(SceneObject& root, const std::string& path, const std::string& property);

    bool Is(const std::string& wantedPath, const std::string& wantedProperty) const {
        return path == wantedPath && property == wantedProperty;
    }
    bool inUse = false, wasInUse = false; ///< By the animator's state, and by the one before.

    /// Takes the value as it is now as the one that clips start from.
    void Remember();
    void Write(const glm::vec4& value, const std::string& text);
    void Restore();

private:
    enum class Kind { Nothing, Move, MoveRect, Turn, Scale, Active, Floats, Flag, Text };

    void FindField();
    void MoveRect(const glm::vec3& offset);
    void WriteFloats(const glm::vec4& value);
    void WriteText(const std::string& text);

    // First what every write reads.
    Kind kind = Kind::Nothing;
    Ref<SceneObject> object;
    glm::vec4 rest{0};
    void* field = nullptr; // of the component
    Ref<Component> component;
    int count = 0;          // of floats
    glm::vec2 lastPlace{0}; // where a move put a rectangle of the UI
    std::string path, property;
    std::string fieldName; // the property without the component that it may name: "Image.enabled"
    std::string restText, lastText;
};

} // namespace engine
