#pragma once

#include "game/battle/match/history/MatchData.h"

/// The matches that were played on this device: plain JSON, each record followed by "~". The file only grows.
class MatchHistoryFile {
public:
    /// The match goes into the same commit as its result, among the prefs of the device, and from there into the file.
    /// So the history has it exactly if the player's record has, whenever the game ends.
    static void AddWithNextSave(const MatchData& record);
    /// Whether the disk has refused one of those since somebody last asked.
    static bool TakeFailure();

    /// False when the disk didn't take it; the file is then as it was.
    static bool AppendMatchHistory(const MatchData& record);
    /// The newest first. What can't be read is passed over.
    static std::vector<MatchData> ReadNewest(std::size_t atMost);
};
