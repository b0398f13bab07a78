/*
 * Freezes a catalog item into what the buyer gets: the constructor resolves the chest ids for the
 * player's arena, puts the loose goods into the item's own chest, and stores the pass tiers and
 * the doubling of that moment. CanBeGiven then checks the result.
 */
#include "game/shop/purchases/SoldItem.h"

#include "engine/core/Fields.h"
#include "game/goods/RewardKind.h"
#include "game/pass/BattlePass.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/purchases/PurchaseRecords.h"

SoldItem::SoldItem(const IAPItem& item) : IAPItem(item) {
    for (const std::string& id : ChestIds()) {
        const auto type = Chests::ParseChestType(id);
        const ChestInfo* chest = type ? Chests::GetChestInfo(*type, UserData::Instance()->Arena()) : nullptr;
        // Skipping an unknown id leaves `chests` shorter than ChestIds(), which is how CanBeGiven
        // notices it.
        if (chest == nullptr) continue;
        const bool isOwn = chests.empty() && !chestId.empty();
        ChestInfo& sold = chests.emplace_back(*chest);
        if (isOwn) {
            sold.bonusGems = premiumCurrency;
            sold.bonusGold = freemiumCurrency;
            if (!emotes.empty()) sold.bonusEmotes = emotes;
            if (!avatars.empty()) sold.bonusAvatars = avatars;
        } else {
            // Further chests, and those of an item without `chestId`, add no gems from their own
            // range.
            sold.gemMin = sold.gemMax = 0;
        }
    }
    if (HasPlusTiers()) plusTiers = BattlePass::PassData().plusTiers;
    countsDouble = PurchaseRecords::CountsDouble(item);
}

bool SoldItem::CanBeGiven() const {
    return productType != PType::Consumable ||
           (chests.size() == ChestIds().size() && std::ranges::all_of(chests, &Chests::IsKnown) &&
            std::ranges::all_of(LooseGoods(), &RewardKind::CanGive));
}

void SoldItem::Describe(engine::Fields& f) {
    IAPItem::Describe(f);
    f("chests", chests)("plusTiers", plusTiers)("countsDouble", countsDouble);
}
