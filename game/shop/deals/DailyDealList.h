#pragma once

#include <string>
#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// One possibility for a slot of the daily deals.
struct DailyDealData {
    static constexpr const char *CLASS_LOCKED = "Locked", *CATEGORY_CHURN = "Churn",
                                *CATEGORY_CHURN_PAYER = "ChurnPayer";

    int Arena = 0; ///< From 1.
    int Slot = 0;
    /// A rarity, "Coins", "Gems", "Chest", "LegendaryChest", "NewLegendaryChest" or "Locked".
    std::string Class;
    int Price = 0;
    int Payout = 0; ///< Copies, coins or gems; the arena that opens a locked slot.
    bool IsGems = false;
    float Percent = 0;        ///< Its share among the rows of its arena and slot, or of its category.
    std::string ID, IDChance; ///< Cards and their shares, joined by "_". Empty or "ALL": any of the pool. Without
                              ///< shares, always the first card.
    std::string CardPool;
    std::string Category; ///< Only of rows for players who are about to leave.

    void Describe(engine::Fields& f);
};

/// A table of deals: "dailyDeals", or "dailyDealsLow" for players who are short of coins.
struct DailyDealList {
    using Rows = std::vector<const DailyDealData*>;

    std::vector<DailyDealData> allDeals;
    int deaSlots = 6;

    /// Players beyond the table's last arena get the rows of that one.
    Rows RowsOf(int arenaNumber, int slot) const;
    Rows RowsOf(const std::string& category) const;
    int HighestUnlockedSlot(int arenaNumber) const;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;

    // None when the content lacks the table.
    static const DailyDealList* LoadDailyDealInfo();
    static const DailyDealList* LoadDailyDealLowCoinInfo();
};
