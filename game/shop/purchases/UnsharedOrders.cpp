/*
 * Keeps a list of store receipts in the device's meta file. Add stores an order with the account
 * of the moment, Missing returns the receipts that the current player's record lacks, and
 * ForgetThoseIn drops those that a copy contains. The list is read anew for each call and isn't
 * held in memory here.
 */
#include "game/shop/purchases/UnsharedOrders.h"

#include "engine/core/Fields.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/shop/purchases/PurchaseRecords.h"

#include <algorithm>

namespace {

constexpr const char* metaKey = "unsharedOrders"; // of the device: a download leaves it alone

struct UnsharedOrder {
    std::string orderId, json, signature;
    std::string account; ///< That of the progress with the goods. Empty for a guest's.

    void Describe(engine::Fields& f) {
        f("orderId", orderId)("json", json)("signature", signature)("account", account);
    }
};
using Orders = std::vector<UnsharedOrder>;

// Before the file is loaded, Read returns an empty list and Write does nothing, so that empty list
// can't replace the stored one.
bool IsMetaLoaded() { return SaveFileManager::LoadedStatus() == LoadStatus::Loaded; }

Orders Read() { return IsMetaLoaded() ? SaveFileManager::Get(metaKey, Orders(), SaveFileManager::MetaFile) : Orders(); }
void Write(const Orders& orders) {
    if (IsMetaLoaded()) SaveFileManager::Set(metaKey, orders, SaveFileManager::MetaFile);
}

void Forget(const std::function<bool(const UnsharedOrder&)>& test) {
    Orders orders = Read();
    if (std::erase_if(orders, test) > 0) Write(orders);
}

/// Who begins anew keeps nothing.
void ForgetAllWithTheProgress() {
    if (!SavedProgress::MayGiveWay()) Forget([](const UnsharedOrder&) { return true; });
}

const bool followsTheProgress = (SavedProgress::OnReplaced.Subscribe(&ForgetAllWithTheProgress), true);

} // namespace

void UnsharedOrders::Add(const services::Receipt& receipt, const std::string& orderId) {
    Orders orders = Read();
    // Adding an order again replaces its entry, so its id stays unique and its account is the
    // latest one.
    std::erase_if(orders, [&](const UnsharedOrder& each) { return each.orderId == orderId; });
    orders.push_back({orderId, receipt.json, receipt.signature, AccountPrefs::UserUID.Get()});
    Write(orders);
}

bool UnsharedOrders::Has(const std::string& orderId) {
    return std::ranges::count(Read(), orderId, &UnsharedOrder::orderId) > 0;
}

std::vector<services::Receipt> UnsharedOrders::Missing() {
    const std::string account = AccountPrefs::UserUID.Get();
    std::vector<services::Receipt> missing;
    // An order without an account fits whoever plays now. One of another account is left out but
    // stays in the list.
    for (const UnsharedOrder& order : Read())
        if ((order.account.empty() || order.account == account) && !PurchaseRecords::WasGranted(order.orderId))
            missing.push_back({order.json, order.signature});
    return missing;
}

void UnsharedOrders::ForgetThoseIn(const SavedProgress& copy) {
    const std::string& record = copy.files.at(FileType::Save);
    // Searches the save's raw text for the id instead of parsing it, so the id must be stored
    // there verbatim.
    Forget([&](const UnsharedOrder& order) { return record.find(order.orderId) != std::string::npos; });
}
