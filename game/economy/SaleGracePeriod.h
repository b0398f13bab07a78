#pragma once

/// Who has just bought something isn't greeted by a sale.
namespace SaleGracePeriod {

/// From now on. A period that lasts longer already stays as it is.
void SetPopupSaleGracePeriod(int hours);
/// Whether the menu may bring up a sale that is running. With the flag, only before the run's first match.
bool MayShowExistingSale(bool checkFirstSession);

} // namespace SaleGracePeriod
