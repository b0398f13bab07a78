#include "game/shop/purchases/PaidOrders.h"

#include "engine/core/Fields.h"
#include "engine/core/Text.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "services/cloud/CloudApp.h"

#include <algorithm>

namespace {

/// The name is old, but players' files contain it. The entry belongs to the device, so it stays when progress is
/// downloaded from the cloud.
constexpr const char* metaKey = "unsharedOrders";

struct PaidOrder {
    std::string orderId, json, signature;
    /// The account whose progress has the goods. Empty while the progress belongs to a guest.
    std::string account;

    void Describe(engine::Fields& f) {
        f("orderId", orderId)("json", json)("signature", signature)("account", account);
    }
};
using Orders = std::vector<PaidOrder>;

bool IsMetaLoaded() { return SaveFileManager::LoadedStatus() == LoadStatus::Loaded; }

Orders Read() { return IsMetaLoaded() ? SaveFileManager::Get(metaKey, Orders(), SaveFileManager::MetaFile) : Orders(); }
void Write(const Orders& orders) {
    if (IsMetaLoaded()) SaveFileManager::Set(metaKey, orders, SaveFileManager::MetaFile);
}

/// Returns the account on the current server that the progress on this device belongs to. Returns an empty text if the
/// last account that was used with this server is another player's.
std::string AccountHere() {
    const std::string player = AccountPrefs::UserPlayer.Get(); // older versions didn't store it
    const bool isSamePlayer = player.empty() || player == UserData::Instance()->PhotonUserID();
    return isSamePlayer ? AccountPrefs::UserUID.Get() : "";
}

bool BelongsToCurrentAccount(const PaidOrder& order) { return order.account.empty() || order.account == AccountHere(); }

/// Returns the account that the player has in the game's built-in backend. Returns an empty text if its e-mail address
/// differs from that of the current account.
std::string LocalBackendAccount() {
    const std::string address = AccountPrefs::UserEmail.Get();
    const bool isSameAddress =
        !address.empty() && engine::text::EqualsIgnoreCase(address, AccountPrefs::UserEmail.GetForLocalBackend());
    return isSameAddress ? AccountPrefs::UserUID.GetForLocalBackend() : "";
}

/// Keeps the orders of other accounts, because their players may share this device.
void ForgetOrdersOfErasedProgress() {
    if (SavedProgress::MayBeReplaced()) return;
    Orders orders = Read();
    std::erase_if(orders, [account = AccountPrefs::UserUID.Get()](const PaidOrder& each) {
        return each.account.empty() || each.account == account;
    });
    Write(orders);
}

const engine::PermanentSubscription followsTheProgress(SavedProgress::OnReplaced, &ForgetOrdersOfErasedProgress);

} // namespace

void PaidOrders::Add(const services::Receipt& receipt, const std::string& orderId) {
    Orders orders = Read();
    std::erase_if(orders, [&](const PaidOrder& each) { return each.orderId == orderId; });
    orders.push_back({orderId, receipt.json, receipt.signature, AccountHere()});
    Write(orders);
}

bool PaidOrders::Has(const std::string& orderId) {
    return std::ranges::count(Read(), orderId, &PaidOrder::orderId) > 0;
}

bool PaidOrders::BelongsToOtherAccount(const std::string& orderId) {
    return std::ranges::any_of(
        Read(), [&](const PaidOrder& each) { return each.orderId == orderId && !BelongsToCurrentAccount(each); });
}

std::vector<services::Receipt> PaidOrders::Missing() {
    std::vector<services::Receipt> missing;
    for (const PaidOrder& order : Read())
        if (BelongsToCurrentAccount(order) && !PurchaseRecords::WasGranted(order.orderId))
            missing.push_back({order.json, order.signature});
    return missing;
}

void PaidOrders::BindTo(const std::string& account) {
    const std::string localAccount = LocalBackendAccount();
    const bool isLocalOnly = services::CloudApp::IsLocalOnly();
    Orders orders = Read();
    for (PaidOrder& order : orders) {
        const bool isOfLocalAccount = order.account == localAccount;
        const bool isGranted = PurchaseRecords::WasGranted(order.orderId);
        // Without a server, orders of an account on a server stay with that account. Otherwise, two players could get
        // the same goods.
        const bool follows = isLocalOnly ? isOfLocalAccount && isGranted : isOfLocalAccount || isGranted;
        if (order.account.empty() || follows) order.account = account;
    }
    Write(orders);
}
