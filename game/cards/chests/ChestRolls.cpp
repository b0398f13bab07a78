#include "game/cards/chests/ChestRolls.h"

#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/cards/chests/FirstChest.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/pools/CardPools.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/NbRandom.h"
#include "game/economy/Rewards.h"
#include "game/persistence/AuditUtils.h"

#include <algorithm>
#include <fmt/core.h>

namespace {

/// Returns a random number from `min` to `max` - 1, or `min` if the range is empty.
int Draw(int min, int max) { return max > min ? NbRandom::Range(min, max) : min; }

} // namespace

void ChestContent::Add(const PlayerInfoStatic& card, int copies) {
    const auto entry = std::find_if(cards.begin(), cards.end(), [&](const auto& each) { return each.first == &card; });
    if (entry != cards.end()) entry->second += copies;
    else cards.emplace_back(&card, copies);
}

ChestContent ChestRolls::AddCardsAtRandom(ChestInfo& chest, bool giveGems, int arenaId, int typeOfCards,
                                          Chests::ChestOrigin origin, const std::string& originSuffix, int openTimes) {
    ChestContent all;
    for (int i = 0; i < openTimes; ++i) {
        const ChestContent one = RollChestOpen(chest, giveGems, arenaId, typeOfCards, origin);
        all.coins += one.coins;
        all.gems += one.gems;
        for (const auto& [card, copies] : one.cards) all.Add(*card, copies);
        all.specialCards.insert(all.specialCards.end(), one.specialCards.begin(), one.specialCards.end());
        all.newCards.insert(all.newCards.end(), one.newCards.begin(), one.newCards.end());

        onRolled(chest, one, arenaId, Chests::NameOf(origin) + (originSuffix.empty() ? "" : "_" + originSuffix));
    }
    for (ChestCards& cards : chest.cards) cards.modifier = 0;
    chest.bonusGold = chest.bonusGems = 0;

    all.goods =
        Rewards::GrantSilently({RewardLine::Coins(all.coins), RewardLine::Gems(all.gems)}, origin).value_or(Goods());
    inventory.CountTotalUpgrades();

    const auto order = [&](const auto& entry) { // cards that weren't drawn come last within their rarity
        const auto& special = all.specialCards;
        const bool isSpecial = std::find(special.begin(), special.end(), entry.first->id) != special.end();
        return 2 * RarityInfo::Of(entry.first->rarity).Order() + isSpecial;
    };
    std::stable_sort(all.cards.begin(), all.cards.end(),
                     [&](const auto& a, const auto& b) { return order(a) < order(b); });

    std::string granted;
    for (const auto& [card, copies] : all.cards) {
        all.goods.push_back(RewardLine::Card(card->id, copies));
        granted += fmt::format("{}:{},", card->id, copies);
    }
    AuditUtils::TrackInvOp(InvOp::BulkCardGrant, granted);
    return all;
}

ChestContent ChestRolls::RollChestOpen(ChestInfo chest, bool giveGems, int arenaId, int typeOfCards,
                                       Chests::ChestOrigin origin) {
    ChestContent content;
    content.coins = Draw(chest.goldMin, chest.goldMax) + chest.bonusGold;
    content.gems = (giveGems ? Draw(chest.gemMin, chest.gemMax) : 0) + chest.bonusGems;

    for (const auto& [id, copies] : chest.SpecialGrants()) {
        const PlayerInfoStatic* card = inventory.GetPlayerInfoStatic(id);
        if (card == nullptr) continue;
        Give(content, *card, copies);
        content.specialCards.push_back(card->id);
        // Guaranteed cards replace cards that would have been drawn.
        chest.cards[RarityInfo::Of(card->rarity).Order()].modifier -= copies;
    }
    for (const Bonus& bonus : bonusCards ? bonusCards(chest) : std::vector<Bonus>()) {
        const PlayerInfoStatic* card = inventory.GetPlayerInfoStatic(bonus.card);
        if (card == nullptr || bonus.copies < 1) continue;
        Give(content, *card, bonus.copies);
        content.specialCards.push_back(card->id);
        AuditUtils::TrackInvOp(InvOp::AddTutorialCards, fmt::format("{} - {}", card->id, card->CardCount()));
        if (bonus.replacesDrawn) chest.cards[RarityInfo::Of(card->rarity).Order()].modifier -= bonus.copies;
    }
    for (const RarityInfo& rarity : RarityInfo::all)
        if (typeOfCards & static_cast<int>(rarity.type)) AddCardsByType(chest, content, arenaId, rarity, origin);
    return content;
}

void ChestRolls::AddCardsByType(const ChestInfo& chest, ChestContent& content, int arenaId, const RarityInfo& rarity,
                                Chests::ChestOrigin origin) {
    const ChestCards& of = chest.cards[rarity.Order()];
    std::vector<const PlayerInfoStatic*> any, unowned;
    if (!chest.allowedCards.empty()) {
        any = inventory.GetPoolOfAvailableCards(rarity.word, arenaId, origin, {}, chest.allowedCards);
        unowned = inventory.GetPoolOfAvailableCards(rarity.word, arenaId, origin, {}, chest.allowedCards, true);
    }
    // Some allowed cards may only exist in a later version of the game.
    const auto isKnown = [&](int id) { return inventory.GetPlayerInfoStatic(id) != nullptr; };
    if (chest.allowedCards.empty() || (any.empty() && !std::ranges::all_of(chest.allowedCards, isKnown))) {
        const CardPool* pool = CardPools::GetPool(chest.cardPool);
        any = CardPools::GetCardsFromPoolByRarity(pool, rarity.word, of.chunks + 2,
                                                  {.allowDuplicates = true, .origin = origin});
        unowned = CardPools::GetCardsFromPoolByRarity(pool, rarity.word, of.newCards,
                                                      {.unownedOnly = true, .origin = origin});
    }
    AddCardsToChest(content, of.CurrentGuaranteed(), of.chunks, any);
    AddCardsToChest(content, of.newCards, of.chunks, unowned);
    if (rarity.type == CardType::Common && FirstChest::isOpening && FirstChest::isOpening()) return;
    if (NbRandom::NextFloat() < of.extraCardChance) AddCardsToChest(content, 1, 1, any);
}

void ChestRolls::AddCardsToChest(ChestContent& content, int copies, int split,
                                 std::vector<const PlayerInfoStatic*>& from) {
    split = std::min({split, copies, static_cast<int>(from.size())});
    for (int i = 0; i < split; ++i) {
        const auto draw = [&] { return from.begin() + NbRandom::Range(0, static_cast<int>(from.size())); };
        auto chosen = draw();
        if ((*chosen)->shopRareDiscovery && NbRandom::NextFloat() < NbGameManager::settings.chestRareDiscoveryChance)
            chosen = draw();
        const PlayerInfoStatic& card = **chosen;
        from.erase(chosen);
        Give(content, card, copies / split + (i == split - 1 ? copies % split : 0));
    }
}

void ChestRolls::Give(ChestContent& content, const PlayerInfoStatic& card, int copies) {
    if (card.IsLocked()) content.newCards.push_back(card.id);
    inventory.Grant(card, copies);
    content.Add(card, copies);
}
