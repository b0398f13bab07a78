#pragma once

#include "game/battle/match/history/MatchData.h"

/// The matches that were played on this device: plain JSON, each record followed by "~". The file only grows.
class MatchHistoryFile {
public:
    /// False when the disk didn't take it; the file is then as it was.
    static bool AppendMatchHistory(const MatchData& record);
    /// The newest first. What can't be read is passed over.
    static std::vector<MatchData> ReadNewest(std::size_t atMost);
};
