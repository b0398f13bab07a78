/*
 * Answers questions about a single store product: its name, its dates, its goods and how it is
 * saved. Everything is worked out from the fields on each call and nothing is cached, so a changed
 * item needs no refresh. The saved form and the catalog form share `DescribeAllButType` and differ
 * mainly in how they store the product type.
 */
#include "game/shop/purchases/IAPItem.h"

#include "engine/core/Fields.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/persistence/record/topics/PurchaseHistory.h"

#include <fmt/core.h>

std::string IAPItem::ProductName() const {
    // A unique id of "winter_2024" gives the tag "winter", so the year that the catalog appends
    // doesn't hide the text. An id without "_" is used whole. The product id comes next, and the
    // untranslated name is the last resort.
    for (const std::string& tag : {uniqueID.substr(0, uniqueID.find('_')), productID})
        if (!tag.empty() && LocalizationManager::HasText(tag)) return LocalizationManager::GetTextWithTag(tag);
    return productName;
}

std::string IAPItem::ToString() const { return fmt::format("IAPItem: {} ({})", productName, productID); }

bool IAPItem::WithinTimeframe() const {
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    // Both ends are included. With only a start date, the end is 0 and the item is never within
    // its dates; with only an end date, it is valid until then.
    return (startDateTicks == 0 && endDateTicks == 0) || (startDateTicks <= now && now <= endDateTicks);
}

bool IAPItem::IsInSeason() const {
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    // Differs from `WithinTimeframe` at the edges: at exactly `startDateTicks` this is still
    // false, and a single missing date lifts both limits.
    return startDateTicks == 0 || endDateTicks == 0 || (startDateTicks < now && now < endDateTicks);
}

bool IAPItem::IsGemPack() const {
    // Since there are gems, a list of exactly one line means no coins, emotes or avatars beside
    // them. A chest rules the item out, because the gems would then be inside it.
    return productType == PType::Consumable && !isSaleItem && premiumCurrency > 0 && LooseGoods().size() == 1 &&
           chestId.empty() && !IsStarterPack() && !IsBattlePass();
}

// Lists gems, coins, emotes and avatars in this order, and leaves out currencies that aren't above
// 0. It ignores `chestId`, so the caller has to consider that these goods may belong inside a
// chest.
Goods IAPItem::LooseGoods() const {
    Goods goods;
    if (premiumCurrency > 0) goods.push_back(RewardLine::Gems(premiumCurrency));
    if (freemiumCurrency > 0) goods.push_back(RewardLine::Coins(freemiumCurrency));
    for (const int emote : emotes) goods.push_back(RewardLine::Emote(emote));
    for (const int avatar : avatars) goods.push_back(RewardLine::Avatar(avatar));
    return goods;
}

// The item's own chest comes first. The list is empty if there is neither a chest nor a legendary
// grant.
std::vector<std::string> IAPItem::ChestIds() const {
    std::vector<std::string> ids;
    if (!chestId.empty()) ids.push_back(chestId);
    if (HasLegendaryGrant()) ids.push_back("SaleLegendaryChest");
    return ids;
}

// The values are assigned by position, so their order has to match the fields of `PurchasedItem`.
PurchasedItem IAPItem::ForRecord() const { return {productID, uniqueID, saleCollection, validCollectionSaleCount}; }

void IAPItem::Describe(engine::Fields& f) {
    DescribeAllButType(f);
    f("productType", productType)("validCollectionSaleCount", validCollectionSaleCount);
}

// The key "productType" is read as a name here, whereas a saved item stores the enumeration under
// the same key. The inherited `productType` therefore keeps its default in raw items, and `ItemOf`
// sets it in the copy.
void IAPRawItem::Describe(engine::Fields& f) {
    DescribeAllButType(f);
    f("productType", productTypeName)("allowRepeat", allowRepeat);
}

// Holds the fields common to both forms. The type is left out because each form stores it
// differently, and `validCollectionSaleCount` because only saved items have it.
void IAPItem::DescribeAllButType(engine::Fields& f) {
    f("productName", productName)("productID", productID)("uniqueID", uniqueID)("platform", platform);
    f("price", price)("currency", currency)("premiumCurrency", premiumCurrency);
    f("freemiumCurrency", freemiumCurrency)("chestId", chestId)("originalPrice", originalPrice);
    f("saleValue", saleValue)("standardUiPosition", standardUiPosition)("isSaleItem", isSaleItem);
    f("salePercentage", salePercentage)("specialGrant", specialGrant);
    f("notPremiumSubscription", notPremiumSubscription)("notUnlimitedEnergy", notUnlimitedEnergy);
    f("saleActiveMinutes", saleActiveMinutes)("popupOffer", popupOffer)("reqTrophies", reqTrophies);
    f("maxTrophies", maxTrophies)("popupAfterHours", popupAfterHours)("popupNextSession", popupNextSession);
    f("expireWithArena", expireWithArena)("saleGraphic", saleGraphic)("showChestAsItems", showChestAsItems);
    f("showAllArenas", showAllArenas)("startDateTicks", startDateTicks)("endDateTicks", endDateTicks);
    f("emotes", emotes)("avatars", avatars)("saleGroup", saleGroup)("saleGroupNameAsBanner", saleGroupNameAsBanner);
    f("overridePrefab", overridePrefab)("skipOfferedCheck", skipOfferedCheck)("maxSalePurchases", maxSalePurchases);
    f("maxPurchasesAtOnce", maxPurchasesAtOnce)("abtest", abtest)("saleCollection", saleCollection);
    f("collectionSaleCount", collectionSaleCount)("collectionBunch", collectionBunch)("promoString", promoString);
    f("ignoreGracePeriod", ignoreGracePeriod)("priority", priority);
}
