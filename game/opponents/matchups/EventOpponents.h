#pragma once

#include "game/battle/match/MatchDescription.h"

#include <optional>
#include <string>

/// What the special events decide about their opponents.
struct EventOpponents {
    /// Draws the deck and strength of the next opponent in the player's run. If it returns nothing, the opponent is a
    /// bot as in a duel.
    inline static std::optional<MatchSide> (*draw)(EventID event) = nullptr;
    /// Returns the name under which the recordings of the running Feature event are filed. If it is empty, they are
    /// filed under the event's type.
    inline static std::string (*featureRecordings)() = nullptr;
};
