#pragma once

#include "engine/core/Fields.h"

#include <string>
#include <utility>
#include <vector>

/// A card of an event's roster. Stored as the pair "Item1" (the card) and "Item2" (its level).
struct RosterCard {
    int card = 0;
    int level = 0;
    void Describe(engine::Fields& f);
    bool operator==(const RosterCard&) const = default;
};

/// The progress in one special event.
struct UserSpecialEventsData {
    int eventID = 0;
    int totalWin = 0;
    int totalLose = 0; ///< Includes the current match until it is won, so that leaving it doesn't avoid the loss.
    int maxWins = 0, maxLoses = 0;
    int totalMatches = 0;
    bool retired = false;
    int totalRetry = 0;
    std::vector<int> rewardProgress; ///< The numbers of wins whose reward was claimed.
    std::string lastUniqueID;        ///< The instance of the event that this progress belongs to.
    int uniqueEventID = 0;           ///< The number of the event's picture and of its bots' decks.
    std::vector<int> aiOpponentProfileID;
    std::vector<RosterCard> playerRosterAndLevel;
    std::vector<bool> rosterFeaturedStatus; ///< For each card of the roster, whether the event prescribes it.

    void Describe(engine::Fields& f);
};
