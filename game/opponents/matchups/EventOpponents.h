#pragma once

#include "game/battle/match/MatchDescription.h"

#include <optional>
#include <string>

/// What the special events say about their opponents.
struct EventOpponents {
    /// Deck and strength of the next one in the player's run. None: a bot of the duel stands in.
    inline static std::optional<MatchSide> (*draw)(EventID event) = nullptr;
    /// What the recordings of the running Feature event are filed under. Empty: the name of its type.
    inline static std::string (*featureRecordings)() = nullptr;
};
