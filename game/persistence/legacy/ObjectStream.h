#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

/// The binary object format [MS-NRBF], in which the first versions stored their saves. It is only read as data: no name
/// in a stream can cause code to run.
namespace ObjectStream {

struct Root {
    std::string className; ///< Empty for a string.
    /// Objects are stored by the names of their members; lists, maps and enumerations as in the game's JSON.
    nlohmann::ordered_json value;
};

/// Throws if the stream is damaged.
Root Read(std::string_view bytes);
/// Returns a stream that contains a single string.
std::string Write(std::string_view text);

} // namespace ObjectStream
