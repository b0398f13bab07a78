#pragma once

#include "game/shop/deals/DailyDealList.h"
#include "game/shop/deals/DailyPlayerDynamic.h"

class PlayerInfoStatic;

/// Draws the slots of one set of deals, and avoids drawing a card twice.
class DealDraw {
public:
    using Slots = std::vector<DailyPlayerDynamic>;
    static constexpr int neverUnlocked = 99;

    /// Avoids the cards in `standing`, the slots that are kept.
    explicit DealDraw(Slots standing = {});

    /// If `churnCategory` is set, the highest unlocked slot is drawn from the rows of that category.
    Slots DrawAll(const DailyDealList& table, int arenaNumber, const std::string& churnCategory = {});
    DailyPlayerDynamic DrawSlot(DailyDealList::Rows rows);
    /// Draws the default deals, for content without a table.
    Slots DrawBuiltIn();
    /// Returns nullptr if the player's arena has neither cards of this class nor common ones.
    const PlayerInfoStatic* GetCardOfClass(const std::string& cardClass, const std::string& cardPool);

private:
    const PlayerInfoStatic* DrawListedCard(const DailyDealData& row);
    DailyPlayerDynamic DrawBuiltInCard(const char* rarity);

    std::vector<int> usedCards;
};
