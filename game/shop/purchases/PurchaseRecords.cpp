#include "game/shop/purchases/PurchaseRecords.h"

#include "game/ads/GameAdManager.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/PurchaseFields.h"
#include "game/shop/purchases/IAPItem.h"

#include <sstream>

static std::vector<std::string>& GrantedOrders() {
    return UserData::Instance()->userDataInfo.purchases.grantedOrderIds;
}

void PurchaseRecords::AddPurchasedItem(const IAPItem& item, const std::string& orderId) {
    GrantedOrders().push_back(orderId);
    UserData::Instance()->SaveUserData(true);
    // A restored purchase costs nothing, and is already recorded.
    if (item.productType == PType::NonConsumable && HasPreviouslyPurchased(item)) return;
    NbPrefs::SetFloat("spentAmount", GetSpentAmount() + item.price);
    UserData::Instance()->AddPurchasedItem(item.ForRecord());
}

bool PurchaseRecords::WasGranted(const std::string& orderId) {
    return std::ranges::count(GrantedOrders(), orderId) > 0;
}

int PurchaseRecords::GetPurchaseCount(const IAPItem& item) {
    const UserData& player = *UserData::Instance();
    return item.HasUniqueID() ? player.GetUniqueIdPurchaseCount(item.uniqueID)
                              : player.GetPurchaseCount(item.productID);
}

bool PurchaseRecords::HasPreviouslyPurchased(const IAPItem& item) { return GetPurchaseCount(item) > 0; }

bool PurchaseRecords::HasRemainingPurchases(const IAPItem& item) {
    return !item.isSaleItem || item.maxSalePurchases < 0 || GetPurchaseCount(item) < item.maxSalePurchases;
}

std::pair<int, int> PurchaseRecords::PurchaseProgress(const IAPItem& item) {
    return {GetPurchaseCount(item), item.maxSalePurchases};
}

bool PurchaseRecords::CountsDouble(const IAPItem& item) {
    return item.IsGemPack() && NbGameManager::settings.iapDoubleFirst == 1 &&
           UserData::Instance()->PurchasedIapItems().empty();
}

int PurchaseRecords::GetPurchaseCount(const std::string& productId) {
    std::istringstream history(NbPrefs::GetString("purchaseHistory"));
    int count = 0;
    for (std::string id; std::getline(history, id, ';');) count += id == productId;
    return count;
}

bool PurchaseRecords::HasPreviouslyPurchased(const std::string& productId) {
    return !productId.empty() && GetPurchaseCount(productId) > 0;
}

bool PurchaseRecords::IsPayer() { return !NbPrefs::GetString("purchaseHistory").empty() || GetSpentAmount() > 0; }
static const bool adsAsk = (GameAdManager::IsPurchaser = &PurchaseRecords::IsPayer, true);
float PurchaseRecords::GetSpentAmount() { return NbPrefs::GetFloat("spentAmount"); }
