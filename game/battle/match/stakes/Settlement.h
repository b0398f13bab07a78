#pragma once

#include "engine/core/Event.h"
#include "game/battle/match/MatchResult.h"
#include "game/battle/match/stakes/ChestCycle.h"

struct MatchStake;

/// What a match has brought the player, or cost him.
struct MatchOutcome {
    MatchResult result = MatchResult::None;
    int previousTrophies = 0;
    int trophyChange = 0; ///< From before the match to after it, with streak and boost.
    int trophyWin = 0;    ///< The arena's part in a win's change, before any boost.
    int streakBonus = 0;  ///< The streak's part.
    int winStreak = 0;
    int currencyGrant = 0; ///< Coins. None once the day's limit of wins is passed.
    int gemGrant = 0;
    int battlePassPointGrant = 0;
    bool isBoosted = false;
    int previousBestWave = 0; ///< Of co-op, in all his time.
    ChestCycle::Grant chest;
    int betCoins = 0; ///< What he paid to play.
};

/// Counts the result of the player's match into his record.
class Settlement {
public:
    // What a boost makes of a win.
    static constexpr int TROPHY_BOOST = 2, COIN_BOOST = 5, GEM_BOOST = 1;

    /// Settles the match that he has entered, once. Any other match leaves his record alone.
    static void GameOverEconomyGrant(MatchResult result, int waveIndex);
    /// The player's match has never begun: he has his stake back, and no record tells of it.
    static void ReturnStake();
    /// Of the match that ended last, for the screens after it. Only the result when nothing was at stake.
    static const MatchOutcome& Last() { return last; }
    /// Boosts the last win afterwards, once.
    static void PostgameBoostGameOverEconomy();

    struct Trophies {
        int win = 0, lose = 0; ///< The second is 0 or less.
    };
    static Trophies TrophiesAtStake();
    static int GetTrophiesForWinStreak(int winStreak, bool isActive);

    /// The record has the result.
    inline static engine::Event<const MatchOutcome&> onSettled;

private:
    static void CountWin(const MatchStake& stake);
    static void CountLoss(const MatchStake& stake);
    static void GiveBack(const MatchStake& stake);

    static MatchOutcome last;
};
