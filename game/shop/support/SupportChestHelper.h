#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchResult.h"

struct ChestInfo;

/// Remembers how the last match ended, and decides how a player who has lost is consoled.
class SupportChestHelper {
public:
    static constexpr int mostTrophiesForTips = 200;
    inline static bool shownTipsWindow = false; ///< In this run.

    static void SetLastMatchData(MatchResult result, MatchType type, bool isCustom);

    /// The last match was lost, and nobody has consoled him yet.
    static bool IsComfortDue();
    enum class Comfort { None, Tips, Offer };
    /// Counts the last match, once however often it is asked. Only duels with strangers count as losses.
    static Comfort CountLastMatch();
    /// Since the last win.
    static int ConsecutiveLosses();

    /// For the player's arena. None when the catalog has none.
    static const ChestInfo* SupportChest();
    /// The ad for it was watched.
    static void OpenSupportChest();

private:
    inline static MatchResult lastResult = MatchResult::None;
    inline static MatchType lastMatchType = MatchType::None;
    inline static bool lastMatchIsCustom = false, redeemed = false;
};
