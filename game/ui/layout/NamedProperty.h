#pragma once

#include "engine/scene/Component.h"

/// Reads and writes a number, or a pair of numbers, among the fields that a component describes. A path such as "at.x"
/// leads into records and vectors. Errors are logged and change nothing.
namespace NamedProperty {

/// Returns the field's value, or nothing after an error. A single number is returned as `x`.
std::optional<glm::vec2> Get(engine::Component& component, const std::string& path, bool isPair);
/// Sets the field's value. A single number is taken from `x`. For integer fields, it is rounded, with halves going to
/// the even number.
void Set(engine::Component& component, const std::string& path, bool isPair, glm::vec2 value);

} // namespace NamedProperty
