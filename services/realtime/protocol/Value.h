#pragma once

#include <glm/vec3.hpp>
#include <map>
#include <string>
#include <variant>
#include <vector>

/// Rooms in which two players meet, and the connection between them.
namespace services::realtime {

/// The value of a property, or an argument of a remote call.
using Value = std::variant<bool, int, float, double, std::string, std::vector<int>, std::vector<float>, glm::vec3>;
using Properties = std::map<std::string, Value, std::less<>>;

/// Returns null if the property is missing or has another type, because it may come from a stranger.
template <class T> const T* Find(const Properties& properties, std::string_view key) {
    const auto found = properties.find(key);
    return found != properties.end() ? std::get_if<T>(&found->second) : nullptr;
}
template <class T> T ValueOr(const Properties& properties, std::string_view key, T otherwise) {
    const T* found = Find<T>(properties, key);
    return found != nullptr ? *found : otherwise;
}

inline void Merge(Properties& into, const Properties& changes) {
    for (const auto& [key, value] : changes) into.insert_or_assign(key, value);
}

} // namespace services::realtime
