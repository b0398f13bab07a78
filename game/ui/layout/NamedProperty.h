#pragma once

#include "engine/scene/Component.h"

/// A number, or a pair of them, among the fields that a component describes. A path such as "at.x" steps into records
/// and vectors. What goes wrong is an error in the log, and changes nothing.
namespace NamedProperty {

/// A single number comes and goes as `x`.
std::optional<glm::vec2> Get(engine::Component& component, const std::string& path, bool isPair);
/// A whole number gets the nearest, of two the even one.
void Set(engine::Component& component, const std::string& path, bool isPair, glm::vec2 value);

} // namespace NamedProperty
