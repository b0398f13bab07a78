// The checks that the shipped shop has to pass in each build.

#include "engine/assets/Assets.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/offers/CurrencyXcCatalog.h"
#include "game/shop/offers/DailyEmotes.h"
#include "game/shop/offers/ShopChests.h"
#include "game/shop/purchases/IAPCatalog.h"

namespace {

// Returns nullptr if the name isn't a chest type, so callers can use the result as a test for
// existence.
const ChestInfo* FirstChestNamed(const std::string& name) {
    const auto type = Chests::ParseChestType(name);
    return type ? Chests::GetChestInfo(*type) : nullptr;
}

void AuditGoods(const IAPRawItem& item, CatalogCheck& check) {
    const std::string& id = item.productID;
    // Any one source is enough: loose goods, a chest, a special grant, or a product id that marks
    // a starter pack or battle pass.
    const bool hasGoods = !item.LooseGoods().empty() || !item.chestId.empty() || !item.specialGrant.empty() ||
                          item.IsStarterPack() || item.IsBattlePass();
    // Only consumables hand out goods, so any other type passes only if it contains none.
    check.That(item.productTypeName == "Consumable" || !hasGoods, "{} would never give its goods", id);
    check.That(item.chestId.empty() || FirstChestNamed(item.chestId) != nullptr, "{} has an unknown chest", id);
    // The only accepted grant is "legendary", and it also needs the "SaleLegendaryChest" type,
    // because `ChestIds` adds that name for it.
    check.That(item.specialGrant.empty() || (item.HasLegendaryGrant() && FirstChestNamed("SaleLegendaryChest")),
               "{} has an unknown special grant", id);
    for (const int emote : item.emotes) check.That(CosmeticResources::GetEmote(emote), "{} has an unknown emote", id);
    for (const int avatar : item.avatars)
        check.That(CosmeticResources::GetAvatar(avatar), "{} has an unknown avatar", id);
}

/// Estimates an item's value from the best coin offer, the usual prices of its chests and the price of a daily emote.
float WorthInGems(const IAPItem& item) {
    // Starting at 1 means that a coin is never valued above one gem. If the best offer pays 1200
    // coins for 10 gems, the rate is 120, and 600 coins add 5 gems.
    float coinsForAGem = 1;
    for (const CurrencyXcInfo& offer : CurrencyXcCatalog::Current().entries)
        coinsForAGem = std::max(coinsForAGem, static_cast<float>(offer.payout) / offer.cost);
    // Avatars are valued at the price of an emote.
    float gems = item.premiumCurrency + item.freemiumCurrency / coinsForAGem +
                 DailyEmotes::EmotePrice * (item.emotes.size() + item.avatars.size());
    // A chest with an unknown name adds nothing here; `AuditGoods` reports it.
    for (const std::string& name : item.ChestIds())
        if (const ChestInfo* chest = FirstChestNamed(name)) gems += chest->shopPrice;
    return gems;
}

/// Returns how many gems the item's price would buy, at the best rate of the gem packs that cost no more than the item.
/// The first pack always counts, so that there is a rate.
float GemsForItsPrice(const IAPItem& item) {
    // Suppose packs give 500 gems for 5 dollars, 1200 for 10 and 2600 for 20. For an item of 10
    // dollars the last pack is ignored, the best rate is 120, and the result is 1200. Without any
    // gem pack the result is 0.
    float gemsForADollar = 0;
    for (const IAPItem& pack : IAPCatalog::Items())
        if (pack.IsGemPack() && (pack.price <= item.price || gemsForADollar == 0))
            gemsForADollar = std::max(gemsForADollar, pack.premiumCurrency / pack.price);
    return gemsForADollar * item.price;
}

// Checks that a sale can reach the player, that its advertised value is true, and that its artwork
// exists.
void AuditSale(const IAPItem& sale, CatalogCheck& check) {
    const std::string& id = sale.productID;
    // For a sale, a position below 0 means that it has no place in the shop.
    const bool canBeDrawn = sale.standardUiPosition >= 0;
    // A popup needs a priority of at least 0, a trophy range that isn't empty, and dates in order.
    // It also needs a position, unless it is shown in all arenas and doesn't expire with one. A
    // `maxTrophies` below 1 means no upper limit.
    const bool canPopUp = sale.popupOffer && sale.priority >= 0 &&
                          (sale.showAllArenas ? !sale.expireWithArena || canBeDrawn : canBeDrawn) &&
                          (sale.maxTrophies < 1 || sale.maxTrophies >= sale.reqTrophies) &&
                          sale.startDateTicks <= sale.endDateTicks;
    // A limit of 0 purchases rules the sale out, while a negative one means no limit.
    check.That((canPopUp || canBeDrawn) && sale.maxSalePurchases != 0, "{} can never be offered", id);
    // With a `saleValue` of 3 and a price that buys 1200 gems, the contents must be worth at least
    // 3600. If they are worth 3000, the check fails and reports 2.5 times.
    check.That(sale.saleValue * GemsForItsPrice(sale) <= WorthInGems(sale), "{} is only worth {:.1f} times its price",
               id, WorthInGems(sale) / GemsForItsPrice(sale));

    const auto hasBanner = [](const std::string& name) {
        return engine::Assets::Has("bundles/salebanners/" + name + ".svg");
    };
    // A `saleGraphic` of 4 needs both "SaleBanner_4.svg" and "SaleBanner_4_Icon.svg".
    const std::string banner = fmt::format("SaleBanner_{}", sale.saleGraphic);
    check.That(hasBanner(banner) && hasBanner(banner + "_Icon"), "{} has an unknown banner", id);
    // A group that shows its name as the banner needs no picture.
    check.That(sale.saleGroup.empty() || sale.saleGroupNameAsBanner || hasBanner(sale.saleGroup),
               "{} has an unknown group banner", id);
    check.That(sale.overridePrefab.empty() ||
                   engine::Assets::Has("bundles/salebanners/" + sale.overridePrefab + ".xml"),
               "{} has an unknown layout", id);
}

// Compares the pack with every cheaper one, so that paying more never buys fewer gems per dollar.
// After 500 gems for 5 dollars, 900 for 10 fails, as 90 is below 100. Equal rates pass, and packs
// of the same price aren't compared.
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
        // The product id doubles as the text tag of the name, so a text must exist for it as well
        // as the name in the file.
        check.That(!item.productName.empty() && LocalizationManager::HasText(id), "{} has no name", id);
        check.That(item.price > 0, "{} has no price", id);
        check.That(item.platform.empty(), "{} is bound to a platform", id);
        // Either both dates are set or neither is, because `WithinTimeframe` treats a lone start
        // date as never valid.
        check.That((item.startDateTicks == 0) == (item.endDateTicks == 0), "{} has only one of its dates", id);
        check.That(!item.allowRepeat || item.startDateTicks != 0, "{} is yearly and has no dates", id);
        AuditGoods(item, check);
        if (item.isSaleItem) AuditSale(item, check);
        if (item.IsGemPack()) AuditGemPack(item, check);
    }
}

void IAPCatalog::AuditShelves(CatalogCheck& check) {
    constexpr std::string_view attribute = "productId=\"";
    for (const std::string& path : engine::Assets::List("layouts/")) {
        const std::string layout = engine::Assets::Read(path);
        // The search resumes behind the attribute just found, because the body moves `at` forward;
        // otherwise it would find the same place forever.
        for (std::size_t at = layout.find(attribute); at != std::string::npos; at = layout.find(attribute, at)) {
            at += attribute.size();
            // Takes the text up to the closing quote: `productId="abc"` gives "abc".
            const std::string id = layout.substr(at, layout.find('"', at) - at);
            check.That(Find(id) != nullptr, "{} sells '{}', which isn't a product", path, id);
        }
    }
    for (const Chests::ChestType kind : ShopChests::kinds)
        check.That(ShopChests::UsualPrice(kind).has_value(), "the shop's {} has no price", engine::NameOf(kind));

    int emotesForSale = 0;
    for (const EmoteCosmetic& emote : CosmeticResources::EmoteDB()) {
        // Adds 1 for each emote that is flagged for the daily shop, and 0 for the rest.
        emotesForSale += emote.showInDailyShop;
        check.That(!emote.showInDailyShop || emote.unlockCondition.kind == UnlockConditions::BuyInShop,
                   "emote {} is for sale, and can be earned", emote.id);
    }
    // With fewer emotes than `emotesToShow`, the daily shop couldn't be filled with different
    // ones.
    check.That(emotesForSale >= DailyEmotes::emotesToShow, "only {} emotes are for sale", emotesForSale);
}
