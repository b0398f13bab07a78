#pragma once

#include "game/battle/match/MatchResult.h"

#include <string>

/// What analytics hear of the player's matches. They read `GameController::match`.
namespace Report {

/// What analytics call this type of match, such as "new" or "bossblitz".
std::string MatchTypeName();

void MatchStarted();
/// An alert: the player may have missed his rewards.
void SettlementFailed(const std::string& failure);
/// With what it cost to enter; the trophies are 0 or less.
void MatchPaid(int bet, int trophies);
void MatchRewarded(int coins, int gems, int trophies, int passPoints, const std::string& boost);
/// While the match's scene is still there.
void MatchEnded(MatchResult result, int previousTrophies);
/// The player reports his opponent, from the results. The operator gets it as an alert.
void TrackReportGameInfo(const std::string& subject, const std::string& reasons);

/// A co-op match, which has no boss countdown, has one that is over.
void CoopStuck(float timeToNextBoss);

void MatchHistoryOpened();
/// Before the gems are taken.
void CoopRefilled(int gems);
void CoopRefillUnaffordable();

} // namespace Report
