#pragma once

#include <cstdint>
#include <string>

struct Goods;
struct Price;

/// Reports on the shop. Those on purchases in the store are in PurchaseReports.h.
namespace Report {

void GiftClaimed(const Goods& gift);
/// Call this before the payment.
void CardDealBought(int card, int copies, const Price& price);
void CardDealUnaffordable(const Price& price);
void DealsRefreshed(int coins, const std::string& deals);
void DealsRefreshUnaffordable(int coins, const std::string& deals);
void DealTimerAnomaly(std::int64_t startTicks, std::int64_t endTicks);
/// Call this before the payment.
void CoinsBought(int coins, int gems);
void CoinsUnaffordable(int coins);
void SalePopupShown(const std::string& productId, const std::string& origin);
void PromoCodeRedeemed(const std::string& code, const Goods& goods, bool isPass);

} // namespace Report
