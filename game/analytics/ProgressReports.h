#pragma once

#include <string>

/// Analytics reports about the player's progress. Those about changes of the player's record are sent automatically.
namespace Report {

/// The milestone is the name of the event, such as "1000_pts".
void MilestoneReached(const std::string& milestone);
/// `cardId` is -1 if there was no card.
void PushGrantCollected(int coins, int gems, int cardId);

} // namespace Report
