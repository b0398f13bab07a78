#include "game/shop/purchases/Purchaser.h"

#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/core/utilities/CallService.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/shop/ShopFile.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/PaidOrders.h"
#include "game/shop/purchases/PendingPurchases.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "game/shop/purchases/PurchaseReports.h"
#include "game/shop/purchases/ShopListenerLocal.h"
#include "services/network/Network.h"

using services::Store;

static const engine::Registered<Purchaser> registeredPurchaser;

namespace {

constexpr int maxConnectionAttempts = 5;
constexpr float longestStoreAnswer = 30; ///< In seconds.
constexpr double secondsBetweenSaveAttempts = 2;

void LogPurchaseStep(const std::string& line) {
    if (NbPrefs::GetInt("ShowIAPLogs") == 1) engine::Log::Info("{}", line);
}

bool IsStoreReachable() { return services::Network::kind != services::Network::Kind::None; }

std::vector<Store::Product> ProductsToSell() {
    std::vector<Store::Product> products{
        {Purchaser::kProductIDConsumable, Store::Kind::Consumable, "Test consumable", 0.01f},
        {Purchaser::kProductIDNonConsumable, Store::Kind::NonConsumable, "Test non-consumable", 0.01f}};
    for (const IAPItem& item : IAPCatalog::Items())
        products.push_back(
            {item.productID, static_cast<Store::Kind>(item.productType), item.ProductName(), item.price});
    return products;
}

std::string NamesOf(const std::vector<Store::Product>& products) {
    std::string names;
    for (const Store::Product& product : products) names += (names.empty() ? "" : " + ") + product.name;
    return names;
}

/// Returns the item as the player saw it, if the order contains it, or else the product's current item.
std::optional<SoldItem> ItemOfRecord(const services::PurchaseRecord& record) {
    if (!record.developerPayload.empty())
        if (auto shown = ShopFile::Parse<SoldItem>(record.developerPayload);
            shown && shown->productID == record.productId) // orders from older versions don't contain the chests
            return shown->chests.size() == shown->ChestIds().size() ? *shown
                                                                    : SoldItem(static_cast<const IAPItem&>(*shown));
    const IAPItem* item = IAPCatalog::OnSale(record.productId);
    return item != nullptr ? std::optional(SoldItem(*item)) : std::nullopt;
}

/// Returns whether the player's record or another account's progress has the order's goods.
bool IsGranted(const std::string& orderId) {
    return PurchaseRecords::WasGranted(orderId) || PaidOrders::BelongsToOtherAccount(orderId);
}

/// Delivers paid orders that are missing in the account's progress.
engine::Routine DeliverMissingOrders() {
    co_await engine::NextFrame(); // until then, the new progress isn't assigned to its account
    for (const services::Receipt& receipt : PaidOrders::Missing()) Purchaser::Instance()->ProcessPurchase(receipt);
}

void TellOfFailure() { Purchaser::onPurchaseFailed("txtPurchaseFailedTitle", "txtTryAgainLaterMsg"); }

} // namespace

void Purchaser::OnCreate() {
    if (Available()) {
        engine::Log::Error("Cannot have more than one Purchaser instance in the scene!");
        return engine::Destroy(this);
    }
    SceneSingleton::OnCreate();
    Store::Instance().onDelivered.Subscribe(this, &Purchaser::ProcessPurchase);
    Store::Instance().onFailed.Subscribe(this, &Purchaser::OnPurchaseFailed);
    SavedProgress::OnReplaced.Subscribe(this, [this] { StartRoutine(DeliverMissingOrders()); });
}

// ---------------------------------------------------------------- the connection

void Purchaser::Initialize() {
    if (!IsInitialized() && !connecting.IsRunning()) connecting = StartRoutine(Connect());
}

engine::Routine Purchaser::Connect() {
    for (int attempt = 1;; ++attempt) {
        const std::vector<Store::Product> wanted = ProductsToSell();
        LogPurchaseStep("Products to sell: " + NamesOf(wanted));
        const auto answer =
            co_await CallService(longestStoreAnswer, &Store::Initialize, NbGameManager::AppIdentifier, wanted);
        if (answer) {
            LogPurchaseStep("Purchaser OnInitialized: PASS");
            products = *answer.value;
            state = PurchaserState::SUCCESS;
            onPurchaserInitialized();
            StartRoutine(DeliverMissingOrders()); // the game may have been closed before they were granted
            co_return;
        }
        LogPurchaseStep("OnInitializeFailed InitializationFailureReason:" + answer.error);
        state = PurchaserState::FAIL;
        Report::StoreUnavailable(answer.error);
        onPurchaserInitFailed();
        if (attempt == maxConnectionAttempts) break;
        co_await engine::Until(&IsStoreReachable);
        co_await engine::RealSeconds(attempt);
    }
    onPurchaserInitialized();
}

bool Purchaser::ReadyForPurchase() { return IsInitialized() && !IAPCatalog::Items().empty(); }

engine::Routine Purchaser::WaitForLoad() {
    static double secondsLeft = 2;
    for (; Available() && !IsInitialized() && secondsLeft > 0; secondsLeft -= engine::Time::UnscaledDelta())
        co_await engine::NextFrame();
}

// ---------------------------------------------------------------- prices

const Store::Product* Purchaser::ProductOf(const std::string& productId) {
    if (!IsInitialized()) return nullptr;
    const auto found = std::ranges::find(Instance()->products, productId, &Store::Product::id);
    return found != Instance()->products.end() ? &*found : nullptr;
}

std::string Purchaser::GetPrice(const std::string& productId, float defaultPrice) {
    if (const Store::Product* product = ProductOf(productId)) return product->priceText;
    return defaultPrice > 0 ? fmt::format("${}", defaultPrice) : "N/A";
}

Price Purchaser::PriceOf(const std::string& productId) {
    return Price::Money(IsProductAvailableToPurchase(productId) ? GetPrice(productId) : "");
}

std::pair<float, std::string> Purchaser::GetLocalPriceInfo(const std::string& productId, float defaultPrice) {
    if (const Store::Product* product = ProductOf(productId)) return {product->price, product->isoCurrencyCode};
    return {defaultPrice, "USD"};
}

bool Purchaser::IsProductAvailableToPurchase(const std::string& productId) {
    const Store::Product* product = ProductOf(productId);
    return product != nullptr && product->isAvailable;
}

int Purchaser::GetItemIndex(const std::string& productId) { return IAPCatalog::IndexOf(productId); }

int Purchaser::GetItemIndex(int standardUiPosition) {
    const std::vector<IAPItem>& items = IAPCatalog::Items();
    const auto found = std::ranges::find(items, standardUiPosition, &IAPItem::standardUiPosition);
    return found != items.end() ? static_cast<int>(found - items.begin()) : -1;
}

bool Purchaser::IsHavingVipProduct() {
    return std::ranges::any_of(IAPCatalog::Items(),
                               [](const IAPItem& item) { return item.productID.find("vip") != std::string::npos; });
}

std::vector<IAPItem> Purchaser::GetAllNonConsumableProducts() {
    std::vector<IAPItem> items = IAPCatalog::Items();
    std::erase_if(items, [](const IAPItem& item) { return item.productType != PType::NonConsumable; });
    return items;
}

// ---------------------------------------------------------------- buying

void Purchaser::BuyProductID(const std::string& productId, const std::string& eventField, const std::string& type2Field,
                             bool sendAnalytics) {
    purchaseEventField = eventField;
    if (sendAnalytics) Report::PurchaseAsked(productId, eventField, type2Field);
    StartPurchase(productId, IAPCatalog::OnSale(productId));
}

void Purchaser::BuyItem(const IAPItem& item, const std::string& eventField) {
    purchaseEventField = eventField;
    Report::PurchaseAsked(item.productID, eventField, {});
    StartPurchase(item.productID, &item);
}

void Purchaser::BuyProduct(int index) { BuyItem(IAPCatalog::Items().at(index), {}); }

void Purchaser::StartPurchase(const std::string& productId, const IAPItem* item) {
    if (!IsInitialized()) {
        LogPurchaseStep("BuyProductID FAIL. Not initialized.");
        onPurchaseFailed("txtPurchaseFailedTitle", "txtCheckInternetMsg");
        return Report::PurchaseWithoutStore(productId, purchaseEventField);
    }
    const auto sold = item != nullptr ? std::optional(SoldItem(*item)) : std::nullopt;
    if (!IsProductAvailableToPurchase(productId) || (sold && !sold->CanBeGiven())) {
        LogPurchaseStep("BuyProductID: FAIL. Not purchasing product " + productId);
        return TellOfFailure();
    }
    LogPurchaseStep(fmt::format("Purchasing product asychronously: '{}'", productId));
    PendingPurchases::AddPendingPurchase(productId);
    isPurchasePending = true;
    onPurchaseStarted();
    Store::Instance().Purchase(productId, sold ? engine::ToJson(*sold) : "");
}

void Purchaser::OnPurchaseFailed(const Store::Failure& failure) {
    isPurchasePending = false;
    Report::PurchaseFailed(failure, GetLocalPriceInfo(failure.productId, 0).first, purchaseEventField);
    switch (failure.reason) {
    case Store::FailureReason::UserCancelled:
        onPurchaseFailed("txtPurchaseCancelledReason", "txtPurchaseCancelledDesc");
        break;
    case Store::FailureReason::PaymentDeclined:
        onPurchaseFailed("txtPurchaseFailedTitle", "txtPaymentIssueDesc");
        break;
    case Store::FailureReason::DuplicateTransaction:
        onPurchaseFailed("txtErrorTitle", "txtItemAlreadyPurchased");
        break;
    default: TellOfFailure();
    }
    PendingPurchases::RemovePendingPurchase(failure.productId);
    engine::Log::Warning(
        "OnPurchaseFailed: FAIL. Product: '{}', PurchaseFailureReason: {}, StoreSpecificErrorCode: {}, "
        "DetailedMessage: {}",
        failure.productId, engine::NameOf(failure.reason), failure.errorCode.empty() ? "Unknown" : failure.errorCode,
        failure.message.empty() ? "[none]" : failure.message);
}

void Purchaser::RestorePurchases(std::function<void(bool)> done) {
    if (!IsInitialized()) {
        LogPurchaseStep("RestorePurchases FAIL. Not initialized.");
        if (done) done(false);
        return;
    }
    Store::Instance().Restore([done = std::move(done)](const services::Answer<services::Nothing>& answer) {
        LogPurchaseStep(
            fmt::format("RestorePurchases: {}. What was bought follows as orders.", static_cast<bool>(answer)));
        if (done) done(static_cast<bool>(answer));
    });
}

// ---------------------------------------------------------------- orders

void Purchaser::ProcessPurchase(const services::Receipt& receipt) {
    const auto record = receipt.Verify(Store::Instance().PublicKey());
    if (!record || record->packageName != NbGameManager::AppIdentifier ||
        record->purchaseState != services::PurchaseRecord::purchased) {
        FirebaseLog::Error("A receipt isn't from the store or isn't for this game");
        return LeaveOpen();
    }
    const bool isTestProduct =
        record->productId == kProductIDConsumable || record->productId == kProductIDNonConsumable;
    const std::optional<SoldItem> item =
        isTestProduct ? SoldItem(IAPItem{.productID = record->productId}) : ItemOfRecord(*record);
    if (!item) {
        Report::ProductNotInCatalog(record->productId);
        return LeaveOpen();
    }
    LogPurchaseStep(fmt::format("ProcessPurchase: PASS. Product: '{}'", record->productId));

    Order order{*item, *record, receipt, purchaseEventField};
    order.isReported = PaidOrders::Has(record->orderId);
    if (IsGranted(record->orderId)) StartRoutine(ConfirmOnceSafe(record->orderId));
    else if (order.item.CanBeGiven()) LetWait(std::move(order));
    else {
        engine::Log::Error("{} contains something unknown", order.item.ToString());
        LeaveOpen();
    }
}

void Purchaser::LeaveOpen() {
    if (std::exchange(isPurchasePending, false)) TellOfFailure();
}

void Purchaser::LetWait(Order order) {
    const auto isSame = [&](const Order& each) { return each.record.orderId == order.record.orderId; };
    if (std::ranges::any_of(waiting, isSame)) return;
    waiting.push_back(std::move(order));
    onOrderWaiting();
}

void Purchaser::FinishPurchase(const std::string& orderId) {
    const auto found = std::ranges::find(waiting, orderId, [](const Order& each) { return each.record.orderId; });
    if (found == waiting.end()) return;
    Order order = std::move(*found);
    waiting.erase(found);
    isPurchasePending = false;
    if (!IsGranted(orderId)) { // the goods may have arrived with a record from the cloud in the meantime
        if (!ShopListenerLocal::GrantPurchasedItems(order)) return TellOfFailure();
        onItemPurchased(order);
        PendingPurchases::RemovePendingPurchase(order.item.productID);
        PaidOrders::Add(order.receipt, orderId);
    }
    StartRoutine(ConfirmOnceSafe(order.record.orderId));
}

engine::Routine Purchaser::ConfirmOnceSafe(std::string orderId) {
    co_await engine::NextFrame();
    while (!PendingSaves::Finish()) co_await engine::RealSeconds(secondsBetweenSaveAttempts);
    Store::Instance().Confirm(orderId);
}
