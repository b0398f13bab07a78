#pragma once

#include <string>

struct CurrentSale;

/// Shows sales to the player, through the menu's popup queue. A sale only counts as offered when its popup is shown, so
/// if the queue drops a request, the sale is requested again later.
namespace SaleOffers {

/// Requests the popup of a new sale, if one is due and the player hasn't just lost.
void CheckOfferSale();
/// Returns false if there is no daily sale, or if it has ended.
bool HasCurrentSale();
/// Requests the popup of the daily sale, if it can still be bought.
void OfferCurrentSale();
/// Requests the popup of a sale that is already in the shop. For a group, it shows all steps.
void ShowExistingSalePopup(const CurrentSale& sale);

/// Buys the sale, or tells the player if it has ended or is sold out.
void BuySale(const CurrentSale& sale, const std::string& origin);

} // namespace SaleOffers
