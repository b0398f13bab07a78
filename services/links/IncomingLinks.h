#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace services {

/// The links that the game is opened with. A program that is started with a link stores it in the player's folder,
/// where the game collects it, even if it was already running.
class IncomingLinks {
public:
    static constexpr std::size_t longest = 2000;

    /// Stores a link, replacing one that wasn't collected yet. Returns whether it could be stored.
    static bool Leave(std::string_view link);
    static std::optional<std::string> Collect();

    /// Raises `PushMessages::onDynamicLink` with the address that follows `head` in the link. Returns false if the link
    /// is too long or begins differently.
    static bool Receive(std::string_view link, std::string_view head);
    /// Converts "a%20b" to "a b". Invalid escapes stay as they are.
    static std::string Unescape(std::string_view text);
};

} // namespace services
