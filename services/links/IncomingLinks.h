#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace services {

/// Links that are opened with the game. The program leaves them in the player's folder, where the game that plays on
/// it finds them: itself, or one that was running already.
class IncomingLinks {
public:
    static constexpr std::size_t longest = 2000;

    /// Takes the place of one that wasn't collected yet. Answers whether it could be stored.
    static bool Leave(std::string_view link);
    static std::optional<std::string> Collect();

    /// Raises `PushMessages::onDynamicLink` with the address that follows `head` in the link. Answers false for a link
    /// that is too long or begins otherwise.
    static bool Receive(std::string_view link, std::string_view head);
    /// "a%20b" becomes "a b". A broken escape stays as it is.
    static std::string Unescape(std::string_view text);
};

} // namespace services
