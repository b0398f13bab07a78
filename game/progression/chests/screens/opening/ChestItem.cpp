#include "game/progression/chests/screens/opening/ChestItem.h"

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/core/texts/AmountText.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/progression/chests/Chests.h"

#include <algorithm>

const RarityInfo* ChestItem::Rarity() const { return card != nullptr ? &RarityInfo::Of(card->rarity) : nullptr; }
bool ChestItem::IsSpecial() const { return card != nullptr && Rarity()->type >= CardType::Epic; }

std::vector<ChestItem> ChestItem::AllOf(const OpenedChest& opened) {
    std::vector<ChestItem> items;
    const auto addCurrency = [&](int amount, const char* picture, int sprite) {
        if (amount <= 0) return;
        items.push_back({.picture = engine::Picture(picture),
                         .caption = fmt::format("{} <sprite={}>", GroupedText(amount), sprite),
                         .sound = "Chest_CoinsFromChest"});
    };
    const auto addCosmetic = [&](const auto* cosmetic) {
        if (cosmetic == nullptr) return;
        items.push_back(
            {.picture = cosmetic->picture, .caption = cosmetic->GetCosmeticName(), .sound = "Chest_NewCardUnlocked"});
    };
    addCurrency(opened.content.coins, "Icons/Piles/coins", 1);
    addCurrency(opened.content.gems, "Icons/Piles/gems", 0);
    addCurrency(opened.chest.eventTickets, "Icons/ticket", 12);
    for (const int id : opened.chest.CurrentEmotes()) addCosmetic(CosmeticResources::GetEmote(id));
    for (const int id : opened.chest.CurrentAvatars()) addCosmetic(CosmeticResources::GetAvatar(id));

    for (const auto& [card, copies] : opened.content.cards) {
        const bool isNew = std::ranges::count(opened.content.newCards, card->id) > 0;
        items.push_back({.card = card,
                         .copies = copies,
                         .isNew = isNew,
                         .sound = isNew                   ? "Chest_NewCardUnlocked"
                                  : card->IsUpgradeable() ? "Chest_DuplicateCardUpgradeAvailable"
                                                          : "Chest_DuplicateCardNoUpgradeAvailable"});
    }
    return items;
}
