/*
 * Records purchases and offered sales as lists of ids. Counts aren't stored but found by searching
 * these lists, so a repeated purchase must add its id again. Sales that belong to a collection
 * have a list of their own, which starts again once all of them have had their turn.
 */
#include "game/persistence/record/topics/PurchaseHistory.h"

#include "game/persistence/files/FileSave.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/PurchaseFields.h"

namespace {
int Count(const std::vector<std::string>& ids, const std::string& id) {
    return static_cast<int>(std::count(ids.begin(), ids.end(), id));
}
} // namespace

void PurchaseHistory::AddPurchasedItem(const PurchasedItem& item) {
    Info().purchases.purchasedIapItems.push_back(item.productID);
    if (!item.uniqueID.empty()) Info().purchases.purchasedUniqueIapIds.push_back(item.uniqueID);
    Save();
    FileSave::RequestUploadOfAll();
    // Listeners come last, so a count that they ask for already includes this purchase.
    UserData::OnPurchaseRecorded(item.productID);
}

int PurchaseHistory::GetPurchaseCount(const std::string& productId) const {
    return Count(Info().purchases.purchasedIapItems, productId);
}
int PurchaseHistory::GetUniqueIdPurchaseCount(const std::string& uniqueId) const {
    return Count(Info().purchases.purchasedUniqueIapIds, uniqueId);
}
const std::vector<std::string>& PurchaseHistory::PurchasedIapItems() const {
    return Info().purchases.purchasedIapItems;
}

bool PurchaseHistory::IapItemHasBeenOffered(const PurchasedItem& item) const {
    const auto& offered =
        item.saleCollection.empty() ? Info().purchases.offeredIapItems : Info().purchases.offeredIapCollectionItems;
    // The id is looked up in the list that `AddOfferedIapItem` uses for the same kind of item.
    return Count(offered, item.productID) > 0;
}

void PurchaseHistory::AddOfferedIapItem(const PurchasedItem& item, bool onlyOnce) {
    if (item.productID.empty()) return;
    if (item.saleCollection.empty()) {
        // `onlyOnce` matters just for single sales. Without it, the id is added on every offer.
        if (onlyOnce && IapItemHasBeenOffered(item)) return;
        Info().purchases.offeredIapItems.push_back(item.productID);
    } else {
        auto& offered = Info().purchases.offeredIapCollectionItems;
        // With 3 valid sales, the first two offers fill the list. At the third, 2 + 1 reaches 3,
        // so the list is cleared and then holds just the third. That sale counts as offered, and
        // the other two are free again.
        if (std::ssize(offered) + 1 >= item.validCollectionSaleCount) offered.clear();
        offered.push_back(item.productID);
    }
    Save();
}

void PurchaseHistory::ResetIapSaleCollection() {
    Info().purchases.offeredIapCollectionItems.clear();
    Save();
}
