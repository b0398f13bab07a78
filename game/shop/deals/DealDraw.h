#pragma once

#include "game/shop/deals/DailyDealList.h"
#include "game/shop/deals/DailyPlayerDynamic.h"

class PlayerInfoStatic;

/// Draws the slots of one set of deals. A card is only drawn twice if the table demands that card, or if there is no
/// other card of its rarity.
class DealDraw {
public:
    using Slots = std::vector<DailyPlayerDynamic>;
    static constexpr int neverUnlocked = 99;

    /// The cards in `standing`, the slots that are kept, aren't drawn again.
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
