#pragma once

#include "game/shop/deals/DailyDealList.h"
#include "game/shop/deals/DailyPlayerDynamic.h"

class PlayerInfoStatic;

/// Draws the slots of one set of deals. A card comes twice only when its rarity has no other.
class DealDraw {
public:
    using Slots = std::vector<DailyPlayerDynamic>;
    static constexpr int neverUnlocked = 99;

    /// Beside these slots, if some are there already.
    explicit DealDraw(Slots standing = {});

    /// With a category, its rows take the highest unlocked slot.
    Slots DrawAll(const DailyDealList& table, int arenaNumber, const std::string& churnCategory = {});
    DailyPlayerDynamic DrawSlot(DailyDealList::Rows rows);
    /// For content without a table.
    Slots DrawBuiltIn();
    /// None when the player's arena has no card at all.
    const PlayerInfoStatic* GetCardOfClass(const std::string& cardClass, const std::string& cardPool);

private:
    const PlayerInfoStatic* DrawListedCard(const DailyDealData& row);
    DailyPlayerDynamic DrawBuiltInCard(const char* rarity);

    std::vector<int> usedCards;
};
