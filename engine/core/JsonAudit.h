#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine::JsonAudit {

/// The problems of one JSON text, each as a path. A path shows the value of `source`, `name` or `title` for each record
/// that has one of these keys: "cards/3 (Air)/stats/attackRang".
struct Findings {
    std::vector<std::string> unread; ///< Keys that no field has read.
    std::string failedAt;            ///< The value at which reading failed; empty if it didn't.
};

/// Calls `listener` whenever a JSON text has been read, on the thread that read it. A running game ignores unknown
/// keys, since a newer version may have written them, but a check of the game's own content must report them.
void Listen(std::function<void(std::string_view text, const Findings&)> listener);

} // namespace engine::JsonAudit
