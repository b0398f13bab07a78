#pragma once

#include "game/opponents/library/CassetteDifficulty.h"

/// Looks for a recording that suits the player's next match, and makes it the opponent in `GameController::match`.
/// The bot that stands there stays when none is found, with the reason, and takes over when the replay stops.
class CassetteFinder {
public:
    /// For testers: no replay is found.
    inline static bool forceGoap = false;
    /// For testers: what the search for his next opponents asks for.
    inline static std::string wantedIds;
    inline static CassetteDifficulty wantedDifficulty = CassetteDifficulty::Normal;

    /// Ends any earlier search. `ids` are paths or uuids between commas, for testers who want certain recordings.
    static void SetCassetteFromCloud(const std::string& ids = wantedIds,
                                     CassetteDifficulty overrideDifficulty = wantedDifficulty);
    /// Fetches the list while a human opponent is looked for, and picks nothing yet.
    static void Prepare();
    static bool IsSearching();
    /// Whatever arrives from now on changes nothing.
    static void Cancel();
};
