#pragma once

#include <string>

struct CurrentSale;

/// Brings sales before the player, through the menu's scheduler. A sale counts as offered only when its popup shows, so
/// one that the scheduler forgets comes another time.
namespace SaleOffers {

/// Asks for the popup of a new sale, if one is due and he hasn't just lost. The menu does so after each match and on
/// its home page.
void CheckOfferSale();
/// Whether there is a daily sale that hasn't been bought.
bool HasCurrentSale();
/// Asks for its popup, if it has stock.
void OfferCurrentSale();
/// Of a sale that is active already; of a group, all its steps.
void ShowExistingSalePopup(const CurrentSale& sale);

/// Tells the player when it has ended or is sold out.
void BuySale(const CurrentSale& sale, const std::string& origin);

} // namespace SaleOffers
