#pragma once

#include <functional>
#include <optional>
#include <string_view>

namespace TDCore {

/// What a point event does to the creeps of a match.
struct EventCreeps {
    /// The skin of a new creep of this name; -1: it isn't one of the event's.
    std::function<int(std::string_view creepName, bool isPlayer)> skinOf;
    /// One that wore the skin has left play.
    std::function<void(std::string_view creepName)> count;
    int pointsThisGame = 0;

    /// None in a match without such an event.
    static std::optional<EventCreeps> running;
};

inline std::optional<EventCreeps> EventCreeps::running;

} // namespace TDCore
