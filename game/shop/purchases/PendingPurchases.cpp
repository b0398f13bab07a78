#include "game/shop/purchases/PendingPurchases.h"

#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/saves/SaveFileManager.h"

#include <fmt/format.h>
#include <set>
#include <sstream>

namespace {

using ProductSet = std::set<std::string>;
constexpr const char *pendingPrefKey = "lastPendingPurchases", *pendingMetaKey = "pendingPurchases";

bool AreSavesLoaded() { return SaveFileManager::LoadedStatus() == LoadStatus::Loaded; }

ProductSet ReadPending() {
    ProductSet pending;
    if (AreSavesLoaded()) pending = SaveFileManager::Get(pendingMetaKey, pending, SaveFileManager::MetaFile);
    std::istringstream list(NbPrefs::GetString(pendingPrefKey));
    for (std::string id; std::getline(list, id, ';');)
        if (!id.empty()) pending.insert(id);
    return pending;
}

void WritePending(const ProductSet& pending) {
    NbPrefs::SetString(pendingPrefKey, fmt::format("{}", fmt::join(pending, ";")));
    if (AreSavesLoaded()) SaveFileManager::Set(pendingMetaKey, pending, SaveFileManager::MetaFile, true);
}

} // namespace

bool PendingPurchases::IsPendingPurchase(const std::string& productId) { return ReadPending().contains(productId); }

void PendingPurchases::AddPendingPurchase(const std::string& productId) {
    if (ProductSet pending = ReadPending(); pending.insert(productId).second) WritePending(pending);
}

void PendingPurchases::RemovePendingPurchase(const std::string& productId) {
    if (ProductSet pending = ReadPending(); pending.erase(productId) > 0) WritePending(pending);
}
