#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/core/texts/LocText.h"
#include "game/economy/Price.h"
#include "game/shop/purchases/Order.h"
#include "services/store/Store.h"

#include <deque>

enum class PurchaserState { LOADING, SUCCESS, FAIL };

/// Connects to the store, and exists as long as the game runs. A feature sells a product with two calls:
///
///     button->Show(Purchaser::PriceOf("battle.pass"));
///     Purchaser::BuyProductID("battle.pass", "package_shop");
///
/// The windows, the goods and the confirmation follow automatically. Nothing is stored when an order arrives: the store
/// keeps it until the goods are saved on the disk. Static functions also work without a `Purchaser` instance.
class Purchaser : public SceneSingleton<Purchaser> {
public:
    static constexpr const char* kProductIDConsumable = "consumable";
    static constexpr const char* kProductIDNonConsumable = "nonconsumable";
    static constexpr const char* kProductIDSubscription = "subscription";

    // ------------------------------------------------ the connection

    inline static PurchaserState state = PurchaserState::LOADING;
    /// Raised when the store is connected, and also after the last failed attempt.
    inline static engine::Event<> onPurchaserInitialized;
    inline static engine::Event<> onPurchaserInitFailed;

    /// Does nothing if the store is already connected.
    void Initialize();
    static bool IsInitialized() { return Available() && state == PurchaserState::SUCCESS; }
    static bool ReadyForPurchase();
    /// Waits for the store, for at most two seconds in total per run of the game.
    static engine::Routine WaitForLoad();

    // ------------------------------------------------ prices

    /// Returns the store's text for the price, or "N/A" if it has none and there is no default.
    static std::string GetPrice(const std::string& productId, float defaultPrice = 0);
    static Price PriceOf(const std::string& productId);
    /// Returns the amount and the ISO code of the currency.
    static std::pair<float, std::string> GetLocalPriceInfo(const std::string& productId, float defaultPrice);
    static bool IsProductAvailableToPurchase(const std::string& productId);

    // These return an index in `IAPCatalog::Items`, or -1 if there is none.
    static int GetItemIndex(const std::string& productId);
    static int GetItemIndex(int standardUiPosition);

    static bool IsHavingVipProduct();
    static std::vector<IAPItem> GetAllNonConsumableProducts();

    // ------------------------------------------------ buying

    /// Starts a purchase. `eventField` and `type2Field` are for reports. Every call ends with an order or with
    /// `onPurchaseFailed`, unless the store never answers. The player gets what the product contains now, even if it
    /// changes or leaves the shop in the meantime, because the order includes the item.
    static void BuyProductID(const std::string& productId, const std::string& eventField = {},
                             const std::string& type2Field = {}, bool sendAnalytics = true);
    /// Works like `BuyProductID`, but sells exactly this item, such as a sale that is still running.
    static void BuyItem(const IAPItem& item, const std::string& eventField);
    static void BuyProduct(int index);
    static void BuyConsumable() { BuyProductID(kProductIDConsumable); }
    static void BuyNonConsumable() { BuyProductID(kProductIDNonConsumable); }
    static void BuySubscription() { BuyProductID(kProductIDSubscription); }
    /// Restores permanent products, which arrive again as orders.
    static void RestorePurchases(std::function<void(bool)> done = {});

    inline static engine::Event<> onPurchaseStarted;
    inline static engine::Event<const LocText& /*title*/, const LocText& /*message*/> onPurchaseFailed;

    // ------------------------------------------------ orders

    /// Verifies a receipt from the store. A new order then waits until it is granted. A known order is only confirmed
    /// once more, so that the store can close it.
    void ProcessPurchase(const services::Receipt& receipt);
    inline static engine::Event<> onOrderWaiting;
    /// Returns the orders that are waiting to be granted, oldest first.
    const std::deque<Order>& WaitingOrders() const { return waiting; }
    /// Grants a waiting order, and confirms it once the goods are saved. If it can't be granted, the order stays open
    /// in the store.
    void FinishPurchase(const std::string& orderId);
    /// Raised right after the goods of an order were granted. Changes that subscribers make to the player's data are
    /// saved together with the goods.
    inline static engine::Event<const Order&> onItemPurchased;

    void OnCreate() override;

private:
    static const services::Store::Product* ProductOf(const std::string& productId);
    void LetWait(Order order);
    /// Handles an order that can't be granted. It arrives again at every start, so the player is only told if they have
    /// just tried to buy something.
    static void LeaveOpen();
    static void StartPurchase(const std::string& productId, const IAPItem* item);
    engine::Routine Connect();
    engine::Routine ConfirmOnceSafe(std::string orderId);
    void OnPurchaseFailed(const services::Store::Failure& failure);

    inline static std::string purchaseEventField;
    /// Whether the player is waiting for the result of a purchase.
    inline static bool isPurchasePending = false;
    std::vector<services::Store::Product> products;
    std::deque<Order> waiting;
    engine::RoutineHandle connecting;
};
