#pragma once

#include "game/battle/match/history/MatchData.h"

/// The history of matches played on this device: plain JSON with a "~" after each record.
class MatchHistoryFile {
public:
    /// Saves a match in the same commit as its result, so that a killed game has saved either both or neither. The
    /// match is first stored in the device's prefs, and then moved to the file.
    static void AddWithNextSave(const MatchData& record);
    /// Returns whether a match from `AddWithNextSave` couldn't be written to the file since the last call.
    static bool TakeFailure();

    /// Appends a match immediately. Returns false if that fails, and leaves the file as it was.
    static bool AppendMatchHistory(const MatchData& record);
    /// Returns the newest matches first, and skips those that can't be read.
    static std::vector<MatchData> ReadNewest(std::size_t atMost);
};
