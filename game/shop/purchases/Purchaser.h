#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/core/texts/LocText.h"
#include "game/economy/Price.h"
#include "game/shop/purchases/Order.h"
#include "services/store/Store.h"

#include <deque>

enum class PurchaserState { LOADING, SUCCESS, FAIL };

/// Talks to the store, for the whole run. A feature sells a product with two calls:
///
///     button->Show(Purchaser::PriceOf("battle.pass"));
///     Purchaser::BuyProductID("battle.pass", "package_shop");
///
/// The windows, the goods and the confirmation follow by themselves. Nothing is stored when an order arrives: the store
/// holds it until its grant is on the disk. All that is static may be asked without a purchaser.
class Purchaser : public SceneSingleton<Purchaser> {
public:
    static constexpr const char* kProductIDConsumable = "consumable";
    static constexpr const char* kProductIDNonConsumable = "nonconsumable";
    static constexpr const char* kProductIDSubscription = "subscription";

    // ------------------------------------------------ the connection

    inline static PurchaserState state = PurchaserState::LOADING;
    /// Also after the last attempt has failed, so that nobody waits for ever.
    inline static engine::Event<> onPurchaserInitialized;
    inline static engine::Event<> onPurchaserInitFailed;

    /// Does nothing once the store is set up.
    void Initialize();
    static bool IsInitialized() { return Available() && state == PurchaserState::SUCCESS; }
    static bool ReadyForPurchase();
    /// Waits for the store. All waits of a run share two seconds.
    static engine::Routine WaitForLoad();

    // ------------------------------------------------ prices

    /// The store's text; "N/A" when it has none and there is no default.
    static std::string GetPrice(const std::string& productId, float defaultPrice = 0);
    static Price PriceOf(const std::string& productId);
    /// Amount and ISO code of the currency.
    static std::pair<float, std::string> GetLocalPriceInfo(const std::string& productId, float defaultPrice);
    static bool IsProductAvailableToPurchase(const std::string& productId);

    // In `IAPCatalog::Items`; -1 when there is none.
    static int GetItemIndex(const std::string& productId);
    static int GetItemIndex(int standardUiPosition);
    static bool IsHavingVipProduct();
    static std::vector<IAPItem> GetAllNonConsumableProducts();

    // ------------------------------------------------ buying

    /// The labels are for the reports. Every call ends in an order or in `onPurchaseFailed`, unless the store is
    /// silent. What the product brings now is granted, even if it has changed or left the shop by then: the order
    /// brings it along.
    static void BuyProductID(const std::string& productId, const std::string& eventField = {},
                             const std::string& type2Field = {}, bool sendAnalytics = true);
    /// The same for exactly this item, such as a sale that still runs.
    static void BuyItem(const IAPItem& item, const std::string& eventField);
    static void BuyProduct(int index);
    static void BuyConsumable() { BuyProductID(kProductIDConsumable); }
    static void BuyNonConsumable() { BuyProductID(kProductIDNonConsumable); }
    static void BuySubscription() { BuyProductID(kProductIDSubscription); }
    /// What lasts arrives again as orders.
    static void RestorePurchases(std::function<void(bool)> done = {});

    inline static engine::Event<> onPurchaseStarted;
    inline static engine::Event<const LocText& /*title*/, const LocText& /*message*/> onPurchaseFailed;

    // ------------------------------------------------ orders

    /// Checks a delivery. A new order then waits for its grant; a known one is only confirmed again.
    void ProcessPurchase(const services::Receipt& receipt);
    inline static engine::Event<> onOrderWaiting;
    /// The oldest first.
    const std::deque<Order>& WaitingOrders() const { return waiting; }
    /// Grants a waiting order and confirms it once that is stored. One that can't be granted stays open in the store.
    void FinishPurchase(const std::string& orderId);
    /// Raised inside the grant, once for each order: what a listener changes is stored with the goods.
    inline static engine::Event<const Order&> onItemPurchased;

    void OnCreate() override;

private:
    static const services::Store::Product* ProductOf(const std::string& productId);
    void LetWait(Order order);
    /// For an order that can't be granted. It comes again at every start, so only who waits for it is told.
    static void LeaveOpen();
    static void StartPurchase(const std::string& productId, const IAPItem* item);
    engine::Routine Connect();
    engine::Routine ConfirmOnceSafe(std::string orderId);
    void OnPurchaseFailed(const services::Store::Failure& failure);

    inline static std::string purchaseEventField;
    inline static bool isPurchasePending =
        false; ///< A purchase that the player has begun in this run hasn't ended yet.
    std::vector<services::Store::Product> products;
    std::deque<Order> waiting;
    engine::RoutineHandle connecting;
};
