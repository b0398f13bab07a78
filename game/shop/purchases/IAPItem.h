#pragma once

#include "game/goods/Goods.h"

#include <cstdint>
#include <string>
#include <vector>

struct PurchasedItem;

/// The same kinds, by number, as the store's.
enum class PType { Consumable, NonConsumable, Subscription };

/// Something that the store sells. Only a consumable brings goods.
struct IAPItem {
    std::string productName;
    std::string productID; ///< The store's. Several items may share one.
    std::string uniqueID;  ///< Purchases are counted by it, if there is one. Its text before a "_" names the item.
    PType productType = PType::Consumable;
    std::string platform; ///< Empty for all.
    float price = 0;      ///< US dollars.
    /// The slot of a shop button. For a sale, the first arena; below 0, none unless `showAllArenas`.
    int standardUiPosition = 0;
    std::int64_t startDateTicks = 0, endDateTicks = 0;

    // What it brings. With a chest, the rest lies inside it.
    int premiumCurrency = 0, freemiumCurrency = 0;
    std::string chestId;
    std::vector<int> emotes, avatars;
    std::string specialGrant; ///< "legendary": a legendary chest on top.

    // When a sale is offered.
    bool isSaleItem = false, popupOffer = false;
    int priority = 0;
    int saleActiveMinutes = 0;
    int reqTrophies = 0, maxTrophies = 0;
    int popupAfterHours = 0; ///< Since the last offer; in a collection, the length of its period.
    bool popupNextSession = false, expireWithArena = false, showAllArenas = false;
    bool skipOfferedCheck = false, ignoreGracePeriod = false;
    int abtest = 0;
    int maxSalePurchases = 1;         ///< Ever. Below 0: no limit.
    int maxPurchasesAtOnce = 1;       ///< Each time it is offered.
    std::string saleGroup;            ///< Sales that are offered together.
    std::string saleCollection;       ///< Sales that take turns.
    int collectionBunch = 0;          ///< Offers in one period.
    int validCollectionSaleCount = 0; ///< How many were in the draw that chose this one.

    // How a sale looks.
    float saleValue = 0; ///< It is worth this many times its price.
    int saleGraphic = 0;
    bool showChestAsItems = false, saleGroupNameAsBanner = false;
    std::string overridePrefab, promoString;

    // Catalogs and saved sales carry these; no rule reads them.
    int currency = 0, salePercentage = 0, collectionSaleCount = 0;
    std::string originalPrice;
    bool notPremiumSubscription = false, notUnlimitedEnergy = false;

    /// In the player's language.
    std::string ProductName() const;
    std::string ToString() const;
    bool WithinTimeframe() const;
    /// As `WithinTimeframe`, but without the first and last tick, and always true with only one date.
    bool IsInSeason() const;
    bool InCollection() const { return !saleCollection.empty(); }
    bool HasUniqueID() const { return !uniqueID.empty(); }

    bool IsStarterPack() const { return IdHas("starterpack"); }
    bool IsBattlePass() const { return IdHas("battle.pass"); }
    bool HasPlusTiers() const { return IsBattlePass() && IdHas("plus"); }
    bool HasLegendaryGrant() const { return specialGrant == "legendary"; }
    /// Gems and nothing else, for ever.
    bool IsGemPack() const;
    /// Its currencies and cosmetics.
    Goods LooseGoods() const;
    /// Its own chest, and the legendary one on top.
    std::vector<std::string> ChestIds() const;
    PurchasedItem ForRecord() const;

    /// As a saved sale holds it.
    void Describe(engine::Fields& f);

protected:
    void DescribeAllButType(engine::Fields& f);

private:
    bool IdHas(const char* part) const { return productID.find(part) != std::string::npos; }
};

/// An item as the catalog's files have it.
struct IAPRawItem : IAPItem {
    std::string productTypeName;
    bool allowRepeat = false; ///< It returns every year.
    void Describe(engine::Fields& f);
};
