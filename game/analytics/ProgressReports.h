#pragma once

#include <string>

/// What analytics hear of the player's way through the game, besides what they hear from his record.
namespace Report {

/// The milestone is the name of the event, such as "1000_pts".
void MilestoneReached(const std::string& milestone);
/// The card is -1 when there was none.
void PushGrantCollected(int coins, int gems, int cardId);

} // namespace Report
