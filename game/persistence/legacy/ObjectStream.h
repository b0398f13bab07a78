#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

/// The binary object format [MS-NRBF], which older versions used for saves. It is only read as data: no name in a
/// stream can cause code to run.
namespace ObjectStream {

struct Root {
    std::string className; ///< Empty for a string.
    /// An object is stored as a map from the names of its members to their values. Lists, maps and enumerations have
    /// the same form as in the game's JSON.
    nlohmann::ordered_json value;
};

/// Throws if the stream is damaged.
Root Read(std::string_view bytes);
/// Returns a stream that contains a single string.
std::string Write(std::string_view text);

} // namespace ObjectStream
