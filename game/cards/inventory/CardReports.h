#pragma once

#include <string>
#include <vector>

class PlayerInfoStatic;

/// What analytics hear of the collection. A report carries the player's balances as they are when it is made.
namespace Report {

void CardUnlocked(const PlayerInfoStatic& card);
/// With the copies and coins that it cost, and the experience that it gave.
void CardUpgraded(const PlayerInfoStatic& card, int copies, int coins, int experience);
/// The player would have bought the upgrade, but lacks the coins.
void UpgradeUnaffordable(const PlayerInfoStatic& card);
void DeckEdited(const std::vector<const PlayerInfoStatic*>& deck, int arena);

} // namespace Report
