#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

/// The binary object format [MS-NRBF], in which the first versions stored their saves. It is read as data only: no
/// name in a stream makes anything run.
namespace ObjectStream {

struct Root {
    std::string className; ///< Empty for a text.
    /// Objects by the names of their members; lists, maps and enumerations as the game's JSON has them.
    nlohmann::ordered_json value;
};

/// Throws when the stream is damaged.
Root Read(std::string_view bytes);
/// A stream of one text.
std::string Write(std::string_view text);

} // namespace ObjectStream
