// What the build refuses in the shipped lists of products.

#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/purchases/IAPCatalog.h"

namespace {

const ChestInfo* FirstChestNamed(const std::string& name) {
    const auto type = Chests::ParseChestType(name);
    return type ? Chests::GetChestInfo(*type) : nullptr;
}

void AuditGoods(const IAPRawItem& item, CatalogCheck& check) {
    const std::string& id = item.productID;
    const bool hasGoods = !item.LooseGoods().empty() || !item.chestId.empty() || !item.specialGrant.empty() ||
                          item.IsStarterPack() || item.IsBattlePass();
    check.That(item.productTypeName == "Consumable" || !hasGoods, "{} would never give its goods", id);
    check.That(item.chestId.empty() || FirstChestNamed(item.chestId) != nullptr, "{} has an unknown chest", id);
    check.That(item.specialGrant.empty() || (item.HasLegendaryGrant() && FirstChestNamed("SaleLegendaryChest")),
               "{} has an unknown special grant", id);
    for (const int emote : item.emotes) check.That(CosmeticResources::GetEmote(emote), "{} has an unknown emote", id);
    for (const int avatar : item.avatars)
        check.That(CosmeticResources::GetAvatar(avatar), "{} has an unknown avatar", id);
}

void AuditGemPack(const IAPItem& pack, CatalogCheck& check) {
    for (const IAPItem& other : IAPCatalog::Items())
        if (other.IsGemPack() && other.price < pack.price)
            check.That(pack.premiumCurrency / pack.price >= other.premiumCurrency / other.price,
                       "{} has a worse rate than the smaller {}", pack.productID, other.productID);
}

} // namespace

void IAPCatalog::Audit(CatalogCheck& check) const {
    for (const IAPRawItem& item : iapData) {
        const std::string& id = item.productID;
        check.That(!item.productName.empty() && LocalizationManager::HasText(id), "{} has no name", id);
        check.That(item.price > 0, "{} has no price", id);
        check.That(item.platform.empty(), "{} is bound to a platform", id);
        check.That((item.startDateTicks == 0) == (item.endDateTicks == 0), "{} has only one of its dates", id);
        check.That(!item.allowRepeat || item.startDateTicks != 0, "{} is yearly and has no dates", id);
        AuditGoods(item, check);
        if (item.IsGemPack()) AuditGemPack(item, check);
    }
}
