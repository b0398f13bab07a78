#pragma once

#include <string_view>

/// Dresses some creeps for a point event, and counts them. Without such an event it has no data, and nobody asks it.
class EventCreepManager {
public:
    inline static bool dataAssigned = false;

    /// The skin of a new creep of this name; -1: it isn't one of the event's.
    static int GetEventSkin(std::string_view /*creepName*/, bool /*isPlayer*/) { return -1; }
    static void EventCreepKilled(std::string_view /*creepName*/) {}
};
