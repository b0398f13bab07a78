#pragma once

#include "engine/core/Event.h"
#include "game/battle/match/MatchResult.h"
#include "game/battle/match/stakes/ChestCycle.h"

struct MatchStake;

/// What a match has brought the player, or cost them.
struct MatchOutcome {
    MatchResult result = MatchResult::None;
    int previousTrophies = 0;
    int trophyChange = 0; ///< The whole change in trophies, including the streak and a boost.
    int trophyWin = 0;    ///< Trophies for a win without the streak, before any boost.
    int streakBonus = 0;  ///< Trophies for the win streak, before any boost.
    int winStreak = 0;
    int currencyGrant = 0; ///< In coins. 0 once the player has passed the day's limit of wins.
    int gemGrant = 0;
    int battlePassPointGrant = 0;
    bool isBoosted = false;
    int previousBestWave = 0; ///< The player's best co-op wave of all time before this match.
    ChestCycle::Grant chest;
    int betCoins = 0; ///< What the player paid to play.
};

/// Adds the result of the player's match to their record.
class Settlement {
public:
    // Factors for the trophies and coins of a boosted win, and the gems that it brings.
    static constexpr int TROPHY_BOOST = 2, COIN_BOOST = 5, GEM_BOOST = 1;

    /// Settles the match that the player entered, once. Any other match leaves the record alone.
    static void GameOverEconomyGrant(MatchResult result, int waveIndex);
    /// Settles a match whose stake was taken earlier. `GameController::match` must describe it.
    static void Settle(const MatchStake& stake, MatchResult result, int waveIndex);
    /// Gives back the player's stake when their match is cancelled.
    static void ReturnStake();
    /// Returns the last match's outcome. If the match had no stake to settle, only `result` is set.
    static const MatchOutcome& Last() { return last; }
    /// Boosts the last win after its match has ended, unless it is boosted already.
    static void PostgameBoostGameOverEconomy();

    struct Trophies {
        int win = 0, lose = 0; ///< `lose` is 0 or less.
    };
    static Trophies TrophiesAtStake();
    static int GetTrophiesForWinStreak(int winStreak, bool isActive);

    /// Raised when the player's record has the result.
    inline static engine::Event<const MatchOutcome&> onSettled;

private:
    static void CountWin(const MatchStake& stake);
    static void CountLoss(const MatchStake& stake);
    static void GiveBack(const MatchStake& stake);

    static MatchOutcome last;
};
