#include "game/shop/offers/VipSectionHelper.h"

#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/shop/purchases/IAPCatalog.h"

std::optional<VipInfo> VipSectionHelper::LoadVipInfo() {
    const auto none = [](const char* why) {
        engine::Log::Info("(VIP INFO) Last saved sale {}", why);
        return std::nullopt;
    };
    const std::string productId = NbPrefs::GetString(productKey), endText = NbPrefs::GetString(endTimeKey);
    if (productId.empty() || endText.empty()) return none("not found or invalid");
    engine::DateTime end;
    try {
        end.FromText(endText);
    } catch (const std::exception&) {
        return none("not found or invalid");
    }
    if (NbGameManager::GetUtcNow() > end) return none("has expired");
    const int index = IAPCatalog::IndexOf(productId);
    if (index < 0) return none("product ID not found in catalog");
    return VipInfo{IAPCatalog::Items()[index], index, false, end};
}

void VipSectionHelper::Reset() {
    NbPrefs::SetString(productKey, "");
    NbPrefs::SetString(endTimeKey, "");
}
