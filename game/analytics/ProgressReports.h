#pragma once

#include <cstdint>
#include <map>
#include <string>

/// What analytics hear of the player's way through the game.
namespace Report {

void NewPlayer();
/// The milestone is the name of the event, such as "1000_pts".
void MilestoneReached(const std::string& milestone);
void SeasonChanged(int from, int to, bool hadPass, int trophies);
void BonusBankPaid(std::int64_t bonusTiers, int coins);
/// The player's run of an event ends because a new edition of it is live.
void SpecialEventReplaced(const std::string& event, const std::string& oldEdition, const std::string& liveEdition);
/// The record has no runs of events. The history says how often each event was started.
void SpecialEventsReset(const std::map<std::string, int>& history);
/// The card is -1 when there was none.
void PushGrantCollected(int coins, int gems, int cardId);

} // namespace Report
