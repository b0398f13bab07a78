#pragma once

#include "game/goods/Goods.h"

#include <cstdint>
#include <string>
#include <vector>

struct PurchasedItem;

/// The numbers match those of the store's own enumeration.
enum class PType { Consumable, NonConsumable, Subscription };

/// Something that the store sells. Only consumables contain goods.
struct IAPItem {
    std::string productName;
    std::string productID; ///< The store's product id. Several items can share one.
    /// If set, purchases are counted by this id. The part before a "_" can also be the text tag of the item's name.
    std::string uniqueID;
    PType productType = PType::Consumable;
    std::string platform; ///< Empty for all platforms.
    float price = 0;      ///< In US dollars.
    /// The position of the item's button in the shop. For a sale without `showAllArenas`, the first arena in
    /// which it is offered; if below 0, its popup is never offered.
    int standardUiPosition = 0;
    std::int64_t startDateTicks = 0, endDateTicks = 0;

    // The goods. If `chestId` is set, the currencies and cosmetics are inside that chest.
    int premiumCurrency = 0, freemiumCurrency = 0;
    std::string chestId;
    std::vector<int> emotes, avatars;
    std::string specialGrant; ///< "legendary" adds a legendary chest.

    // When a sale is offered, and how often it can be bought:
    bool isSaleItem = false, popupOffer = false;
    int priority = 0;
    int saleActiveMinutes = 0;
    int reqTrophies = 0, maxTrophies = 0;
    int popupAfterHours = 0; ///< The minimum number of hours since the last offer.
    bool popupNextSession = false, expireWithArena = false, showAllArenas = false;
    bool skipOfferedCheck = false, ignoreGracePeriod = false;
    int abtest = 0;
    int maxSalePurchases = 1;         ///< The number of purchases in total. If below 0, there is no limit.
    int maxPurchasesAtOnce = 1;       ///< If above 1, the number of purchases each time the sale is offered.
    std::string saleGroup;            ///< Sales with the same group are offered together.
    std::string saleCollection;       ///< Sales in the same collection share their waiting time.
    int collectionBunch = 0;          ///< How many offers the collection makes before `popupAfterHours` applies.
    int validCollectionSaleCount = 0; ///< How many sales of collections were valid when this one was drawn.

    // How a sale is displayed:
    float saleValue = 0; ///< How many times its price the sale is worth.
    int saleGraphic = 0;
    bool showChestAsItems = false, saleGroupNameAsBanner = false;
    std::string overridePrefab, promoString;

    // Saved sales contain these fields, but no rule reads them.
    int currency = 0, salePercentage = 0, collectionSaleCount = 0;
    std::string originalPrice;
    bool notPremiumSubscription = false, notUnlimitedEnergy = false;

    /// Returns the name in the player's language.
    std::string ProductName() const;
    std::string ToString() const;
    bool WithinTimeframe() const;
    /// Like `WithinTimeframe`, but excludes the first and the last tick, and is always true if only one date is set.
    bool IsInSeason() const;
    bool InCollection() const { return !saleCollection.empty(); }
    bool HasUniqueID() const { return !uniqueID.empty(); }

    bool IsStarterPack() const { return IdHas("starterpack"); }
    bool IsBattlePass() const { return IdHas("battle.pass"); }
    bool HasPlusTiers() const { return IsBattlePass() && IdHas("plus"); }
    bool HasLegendaryGrant() const { return specialGrant == "legendary"; }
    /// Returns whether the item contains only gems and isn't a sale.
    bool IsGemPack() const;
    /// Returns the item's own currencies and cosmetics.
    Goods LooseGoods() const;
    /// Returns the types of the item's own chest and of the additional legendary one.
    std::vector<std::string> ChestIds() const;
    PurchasedItem ForRecord() const;

    /// Describes the fields of a saved sale or order.
    void Describe(engine::Fields& f);

protected:
    void DescribeAllButType(engine::Fields& f);

private:
    bool IdHas(const char* part) const { return productID.find(part) != std::string::npos; }
};

/// An item as it is stored in the catalog's files.
struct IAPRawItem : IAPItem {
    std::string productTypeName;
    bool allowRepeat = false; ///< Whether the item returns every year. Ignored in "IapData".
    void Describe(engine::Fields& f);
};
