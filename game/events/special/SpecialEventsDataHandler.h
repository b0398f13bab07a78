#pragma once

#include "engine/drawing/Picture.h"
#include "game/events/special/SpecialEventInfo.h"

#include <optional>

/// Which events there are now. It follows the clock and new content, since a game may stay open for weeks.
class SpecialEventsDataHandler {
public:
    /// All of this year. Empty until the content and the collection are loaded.
    static const std::vector<SpecialEventInfo>& AllEvents();
    /// Those that the page shows now, in the catalog's order.
    static std::vector<SpecialEventInfo> Listed();
    /// Of those that share a display slot only the most relevant counts: permanent, running, next, last.
    static std::vector<SpecialEventInfo> ListedAt(const std::vector<SpecialEventInfo>& events, std::int64_t now);

    /// The event in which the player has his run of this type, while it is listed.
    static std::optional<SpecialEventInfo> EventOfRun(EventID type);
    /// Ends the runs of editions that have given way to another, and of events that are closed to the player.
    static void AlignRuns();

    /// Where the running event files its recordings. Empty when it has no place of its own.
    static std::string GetActiveCassettePath();
    static engine::Picture PictureOf(const SpecialEventInfo& event);
};
