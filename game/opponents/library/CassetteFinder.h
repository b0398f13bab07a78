#pragma once

#include "game/opponents/library/CassetteDifficulty.h"

/// Finds a recording for the opponent in `GameController::match` that suits the player. If there is none, the bot that
/// was drawn plays, and `shutdownReason` says why. The bot usually also takes over when a replay stops.
class CassetteFinder {
public:
    /// For testers: if true, every search fails, so that the bot plays.
    inline static bool forceGoap = false;
    /// For testers: what to search for.
    inline static std::string wantedIds;
    inline static CassetteDifficulty wantedDifficulty = CassetteDifficulty::Normal;

    /// Starts a search and ends any earlier one. `ids` are paths or uuids separated by commas, for testers who want to
    /// meet certain recordings.
    static void SetCassetteFromCloud(const std::string& ids = wantedIds,
                                     CassetteDifficulty overrideDifficulty = wantedDifficulty);
    /// Loads the list of recordings while matchmaking looks for a player, but chooses none.
    static void Prepare();
    static bool IsSearching();
    /// Ends the search. Answers that arrive later are ignored.
    static void Cancel();
};
