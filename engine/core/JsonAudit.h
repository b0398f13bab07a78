#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine::JsonAudit {

/// Each place is named by its path and, where its record has one, by that record's name or source:
/// "cards/3 (Air)/stats/attackRang".
struct Findings {
    std::vector<std::string> unread; ///< Keys that nobody asked for.
    std::string failedAt;            ///< The value at which the reading failed, if it did.
};

/// From now on tells about every JSON text that has been read, on the thread that read it. A running game ignores the
/// keys that it doesn't know, since a newer version may have written them; a check of its own content must not.
void Listen(std::function<void(std::string_view text, const Findings&)> listener);

} // namespace engine::JsonAudit
