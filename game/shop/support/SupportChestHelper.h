#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchResult.h"

struct ChestInfo;

/// Remembers how the last match ended, and decides what a player who has lost is offered as a consolation.
class SupportChestHelper {
public:
    static constexpr int maxTrophiesForTips = 200;
    inline static bool shownTipsWindow = false; ///< Whether a defeat has led to the tips since the game started.

    static void SetLastMatchData(MatchResult result, MatchType type, bool isCustom);

    /// Returns whether the last match was a defeat. Co-op matches don't count.
    static bool HasJustLost();
    enum class Consolation { None, Tips, Chest };
    /// Returns the consolation that the player can still get for the last match.
    static Consolation TakeConsolation();

    /// Returns the chest for the player's arena, or nullptr if the catalog has none.
    static const ChestInfo* SupportChest();
    /// Call this after the player has watched the ad for the chest.
    static void OpenSupportChest();

private:
    inline static MatchResult lastResult = MatchResult::None;
    inline static MatchType lastMatchType = MatchType::None;
    inline static bool lastMatchIsCustom = false, isConsoled = false;
};
