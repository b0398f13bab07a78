#pragma once

#include "engine/core/Json.h"
#include "game/core/diagnostics/FirebaseLog.h"

#include <stdexcept>
#include <string>
#include <vector>

/// Parses stored records.
namespace ObscuredDataUtils {

/// Throws at the first wrong value. With `catchErrors`, leaves out wrong values and reports them together instead.
template <class T> T FromJson(const std::string& json, bool catchErrors = false) {
    if (!catchErrors) return engine::FromJson<T>(json);
    std::string errors;
    T record = engine::FromJsonLeniently<T>(
        json, [&](const std::string& path, const char* why) { errors += fmt::format("_{} for: {}", why, path); });
    if (!errors.empty()) FirebaseLog::Error(errors);
    return record;
}

} // namespace ObscuredDataUtils

namespace JsonArray {

/// Parses a JSON list. Throws if the outermost value is anything else.
template <class T> std::vector<T> GetJsonArray(const std::string& json) {
    if (json.empty()) throw std::invalid_argument("Json cannot be empty! (Did you mean to pass in \"[]\"?)");
    if (!json.starts_with('[') || !json.ends_with(']'))
        throw std::invalid_argument("Json array must start with \"[\" and end with \"]\"!");
    return engine::FromJson<std::vector<T>>(json);
}

} // namespace JsonArray
