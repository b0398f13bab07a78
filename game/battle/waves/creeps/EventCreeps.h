#pragma once

#include <functional>
#include <optional>
#include <string_view>

namespace TDCore {

/// How an event with points changes the creeps of a match.
struct EventCreeps {
    /// Returns the event's skin for a new creep of this name, or -1 if it gets none.
    std::function<int(std::string_view creepName, bool isPlayer)> skinOf;
    /// Called when a creep with the event's skin leaves play.
    std::function<void(std::string_view creepName)> count;
    int pointsThisGame = 0;

    /// Unset in a match without such an event.
    static std::optional<EventCreeps> running;
};

inline std::optional<EventCreeps> EventCreeps::running;

} // namespace TDCore
