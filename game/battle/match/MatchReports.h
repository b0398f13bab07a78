#pragma once

#include "game/battle/match/MatchResult.h"

#include <string>

/// Reports about the player's matches, and about the menu's match history and co-op entries.
namespace Report {

/// Returns the name that analytics use for this type of match, such as "new" or "bossblitz".
std::string MatchTypeName();

void MatchStarted();
/// Sends an alert, because the player may not have received their rewards.
void SettlementFailed(const std::string& failure);
/// Reports the entry fee. `trophies` is the change for a loss: 0 or less.
void MatchPaid(int bet, int trophies);
void MatchRewarded(int coins, int gems, int trophies, int passPoints, const std::string& boost);
/// Call this while the match's scene still exists.
void MatchEnded(MatchResult result, int previousTrophies);
/// Called when the player reports their opponent or partner on the results screen. The operator gets an alert.
void TrackReportGameInfo(const std::string& subject, const std::string& reasons);

/// Reports that a boss countdown has run out in a co-op match, where there should be none.
void CoopStuck(float timeToNextBoss);

void MatchHistoryOpened();
/// Call this before the gems are taken.
void CoopRefilled(int gems);
void CoopRefillUnaffordable();

} // namespace Report
