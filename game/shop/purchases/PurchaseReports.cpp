#include "game/shop/purchases/PurchaseReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/purchases/Order.h"
#include "game/shop/purchases/PendingPurchases.h"
#include "services/attribution/Attribution.h"

namespace {

constexpr std::pair<float /*US dollars*/, const char*> largePurchaseEvents[] = {{4.5f, "5Purchase"},
                                                                                {9.5f, "10Purchase"}};

PlayerStat CheckoutStep(const char* step, const std::string& productId, const std::string& origin) {
    PlayerStat stat;
    stat.counter = step;
    stat.type = productId;
    stat.gameMode = origin;
    return stat;
}

void TellAttribution(const Order& order) {
    const std::string token = EventNames::AttributionToken("Purchase");
    if (token.empty()) return;
    services::Attribution::Instance().TrackEvent(token, {{"revenue", fmt::format("{}", order.item.price)},
                                                         {"currency", "USD"},
                                                         {"productId", order.item.productID},
                                                         {"purchaseToken", order.record.purchaseToken}});
}

} // namespace

void Report::StoreUnavailable(const std::string& why) {
    PlayerStat stat = CheckoutStep("shop_0_init_failed", {}, {});
    stat.adError = why;
    stat.SendEvent(StatConsts::checkoutStart);
}

void Report::PurchaseAsked(const std::string& productId, const std::string& origin, const std::string& detail) {
    PlayerStat stat = CheckoutStep("shop_02_package_click", productId, origin);
    stat.type2 = detail;
    stat.SendEvent(StatConsts::checkoutStart);
}

void Report::PurchaseWithoutStore(const std::string& productId, const std::string& origin) {
    PlayerStat stat = CheckoutStep("shop_04_purchase_failed", productId, origin);
    stat.adError = "Not initialized Store";
    stat.SendEvent(StatConsts::checkoutStart);
}

void Report::PurchaseFailed(const services::Store::Failure& failure, float price, const std::string& origin) {
    PlayerStat stat = CheckoutStep("shop_04_purchase_failed", failure.productId, origin);
    stat.price = price;
    stat.adError = engine::NameOf(failure.reason);
    stat.adAction = failure.errorCode;
    stat.adReady = failure.message;
    stat.SendEvent(StatConsts::checkoutStart);
}

void Report::ProductNotInCatalog(const std::string& productId) {
    const std::string user = PlayerStat().adUnitId;
    services::Attribution::Instance().GetDeviceId([productId, user](const services::Answer<std::string>& device) {
        FirebaseLog::Error(fmt::format("Product {} is not in the catalog. User {}, attribution device {}", productId,
                                       user, device.value.value_or("unknown")));
    });
}

void Report::PurchaseGranted(const Order& order) {
    const IAPItem& item = order.item;
    for (const auto& [minPrice, name] : largePurchaseEvents) {
        if (item.price < minPrice) continue;
        PlayerStat stat;
        stat.counter = item.productID;
        stat.price = item.price;
        stat.SendEvent(name);
    }
    if (PendingPurchases::IsPendingPurchase(item.productID)) TellAttribution(order);

    PlayerStat success = CheckoutStep("shop_03_purchase_success", item.productID, order.origin);
    success.price = item.price;
    success.SendEvent(StatConsts::checkoutStart);
    if (item.productType != PType::Consumable) return;

    PlayerStat postback = CheckoutStep("postback", item.productID, {});
    postback.price = item.price;
    postback.SendEvent(StatConsts::addToWishlist);
}

void Report::CurrencyBought(const Order& order, const Goods& goods) {
    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = "buy_iap_consumable";
    stat.type2 = order.item.productID;
    stat.gameMode = fmt::format("{}_{}_0_0_0", goods.Coins(), goods.Gems());
    stat.gameMode2 = order.isDoubled ? "True" : "False";
    stat.currentLevel = UserData::Instance()->Arena();
    stat.SendEvent(StatConsts::search);
}

void Report::LegendarySpecialBought() {
    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = "buy_legendary_special";
    stat.gameMode = "0_0_0_0_0";
    stat.SendEvent(StatConsts::search);
}
