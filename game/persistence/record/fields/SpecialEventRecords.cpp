/*
 * Maps event progress to named fields, with one `Describe` per type. A roster card's plain int
 * goes through a wrapper, so that it is stored as a nested object.
 */
#include "game/persistence/record/fields/SpecialEventRecords.h"

namespace {
/// The file contains the card as an object with an id.
struct CardId {
    int& id;
    void Describe(engine::Fields& f) { f("id", id); }
};
} // namespace

void RosterCard::Describe(engine::Fields& f) {
    // The wrapper refers to `card` itself; with a copy, a value that was read would be lost.
    CardId stored{card};
    f("Item1", stored)("Item2", level);
}

void UserSpecialEventsData::Describe(engine::Fields& f) {
    f("eventID", eventID)("totalWin", totalWin)("totalLose", totalLose)("maxWins", maxWins)("maxLoses", maxLoses);
    f("totalMatches", totalMatches)("retired", retired)("totalRetry", totalRetry)("rewardProgress", rewardProgress);
    f("lastUniqueID", lastUniqueID)("uniqueEventID", uniqueEventID)("aiOpponentProfileID", aiOpponentProfileID);
    f("playerRosterAndLevel", playerRosterAndLevel)("rosterFeaturedStatus", rosterFeaturedStatus);
}
