#pragma once

#include <string>
#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// A row of a table of deals. It describes one of the deals that can be drawn for a slot.
struct DailyDealData {
    static constexpr const char *CLASS_LOCKED = "Locked", *CATEGORY_CHURN = "Churn",
                                *CATEGORY_CHURN_PAYER = "ChurnPayer";

    int Arena = 0; ///< Counted from 1.
    int Slot = 0;
    /// A rarity, "Coins", "Gems", "Chest", "LegendaryChest", "NewLegendaryChest" or "Locked".
    std::string Class;
    int Price = 0;
    int Payout = 0; ///< Copies, coins or gems. For a locked slot, the arena that opens it.
    bool IsGems = false;
    float Percent = 0; ///< Probability among the rows of its arena and slot, or of its category.
    /// Ids of cards and their probabilities, joined with "_". If `ID` is empty or "ALL", a card of this class is drawn
    /// from the pool. If `IDChance` is empty, the first card of `ID` is used.
    std::string ID, IDChance;
    std::string CardPool;
    std::string Category; ///< Only set in rows for players who are likely to leave the game: "Churn" or "ChurnPayer".

    void Describe(engine::Fields& f);
};

/// A table of deals: "dailyDeals", or "dailyDealsLow" for players who are short of coins.
struct DailyDealList {
    using Rows = std::vector<const DailyDealData*>;

    std::vector<DailyDealData> allDeals;
    int deaSlots = 6;

    /// Returns the rows for a slot in an arena. Arenas beyond the table's last one use the rows of the last one.
    Rows RowsOf(int arenaNumber, int slot) const;
    Rows RowsOf(const std::string& category) const;
    int HighestUnlockedSlot(int arenaNumber) const;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;

    // These return nullptr if the content lacks the table.
    static const DailyDealList* LoadDailyDealInfo();
    static const DailyDealList* LoadDailyDealLowCoinInfo();
};
