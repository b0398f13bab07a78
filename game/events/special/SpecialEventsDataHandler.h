#pragma once

#include "engine/drawing/Picture.h"
#include "game/events/special/SpecialEventInfo.h"

#include <optional>

/// Lists the current events. It follows the clock and new content, because a game may stay open for weeks.
class SpecialEventsDataHandler {
public:
    /// Returns all valid events, with this year's dates for yearly ones, or nothing until the content and the card
    /// collection are loaded.
    static const std::vector<SpecialEventInfo>& AllEvents();
    /// Returns the events that the page shows now, in the catalog's order.
    static std::vector<SpecialEventInfo> Listed();
    /// Returns those of `events` that the page shows at `now`. Of events that share a display slot, at most one is
    /// included: a permanent one, else the running one, else the next to begin, else the last that ended.
    static std::vector<SpecialEventInfo> ListedAt(const std::vector<SpecialEventInfo>& events, std::int64_t now);

    /// Returns the listed event to which the player's run of this type belongs, if any.
    static std::optional<SpecialEventInfo> EventOfRun(EventID type);
    /// Suspends runs whose edition has been replaced, and runs in events that are closed to the player. Resumes a
    /// suspended run when its edition is available again.
    static void AlignRuns();

    /// Returns where the first running event with its own recordings keeps them, or an empty string.
    static std::string GetActiveCassettePath();
    static engine::Picture PictureOf(const SpecialEventInfo& event);
};
