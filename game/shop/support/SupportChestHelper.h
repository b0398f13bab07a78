#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchResult.h"

struct ChestInfo;

/// Remembers how the last match ended, and decides how a player who has lost is consoled.
class SupportChestHelper {
public:
    static constexpr int maxTrophiesForTips = 200;
    inline static bool shownTipsWindow = false; ///< In this run.

    static void SetLastMatchData(MatchResult result, MatchType type, bool isCustom);

    /// Until his next match. Co-op always ends as a defeat, and is none.
    static bool HasJustLost();
    enum class Consolation { None, Tips, Chest };
    /// What a lost duel with a stranger brings him. He gets it once, however often the menu asks.
    static Consolation TakeConsolation();

    /// For the player's arena. None when the catalog has none.
    static const ChestInfo* SupportChest();
    /// The ad for it was watched.
    static void OpenSupportChest();

private:
    inline static MatchResult lastResult = MatchResult::None;
    inline static MatchType lastMatchType = MatchType::None;
    inline static bool lastMatchIsCustom = false, isConsoled = false;
};
