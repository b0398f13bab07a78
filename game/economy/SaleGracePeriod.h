#pragma once

/// Keeps sale popups away from players who have just bought something.
namespace SaleGracePeriod {

/// Starts a grace period. If an earlier one ends later, nothing changes.
void SetPopupSaleGracePeriod(int hours);
/// Returns whether the menu may show a running sale. With `checkFirstSession`, only during the first visit to the menu
/// after each start of the game.
bool MayShowExistingSale(bool checkFirstSession);

} // namespace SaleGracePeriod
