#pragma once

#include <string>
#include <vector>

class PlayerInfoStatic;

/// Analytics reports about the collection.
namespace Report {

void CardUnlocked(const PlayerInfoStatic& card);
/// Reports an upgrade with the copies and coins that it cost and the experience that it gave.
void CardUpgraded(const PlayerInfoStatic& card, int copies, int coins, int experience);
/// Reports that the player tried to buy an upgrade without having enough coins.
void UpgradeUnaffordable(const PlayerInfoStatic& card);
void DeckEdited(const std::vector<const PlayerInfoStatic*>& deck, int arena);

} // namespace Report
