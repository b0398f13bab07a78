#include "game/cards/inventory/CardGrants.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/CardReports.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/pools/CardPools.h"
#include "game/churn/ChurnManager.h"
#include "game/persistence/AuditUtils.h"
#include "game/stats/GameStatTracker.h"

#include <algorithm>

void CardGrants::Unlock(const PlayerInfoStatic& card) {
    AuditUtils::TrackInvOp(InvOp::UnlockCard, std::to_string(card.id));
    card.SetIsLocked(false);
    inventory.CheckAndAddToNewCards(card);
    GameStatTracker::PlayerUnlocked(card.rarity);

    Report::CardUnlocked(card);
}

void CardGrants::Grant(const PlayerInfoStatic& card, int copies) {
    if (copies <= 0) return;
    if (card.IsLocked()) {
        Unlock(card);
        --copies;
    }
    card.SetCardCount(card.CardCount() + copies);
    Inventory::OnPlayerChange(&card);
}

void CardGrants::AddCards(const PlayerInfoStatic& card, int copies) {
    const int before = card.CardCount();
    Grant(card, copies);
    AuditUtils::TrackInvOp(InvOp::AddCard, fmt::format("{} +{}", card.id, card.CardCount() - before));
    inventory.CountTotalUpgrades();
}

void CardGrants::AddCards(const PlayerInfoStatic& card, int cardCount, int level) {
    AuditUtils::TrackInvOp(InvOp::AddCard, fmt::format("{}:{}:{}", card.id, cardCount, level));
    if (card.IsLocked()) Unlock(card);
    card.SetLevel(level);
    card.SetCardCount(cardCount);
    inventory.CalculateExperience();
    Inventory::OnPlayerChange(&card);
    inventory.CountTotalUpgrades();
}

void CardGrants::RemoveCards(const PlayerInfoStatic& card, int copies) {
    if (card.IsLocked()) return;
    AuditUtils::TrackInvOp(InvOp::RemCard, fmt::format("{} -{}", card.id, copies));
    card.SetCardCount(card.CardCount() - copies);
    Inventory::OnPlayerChange(&card);
    inventory.CountTotalUpgrades();
}

const PlayerInfoStatic* CardGrants::ParseCardRewardID(const std::string& rewardId, const std::string& cardPool) const {
    if (RarityInfo::IsRarity(rewardId)) return GetRandomAvailableCard(rewardId, cardPool);
    try {
        return inventory.GetPlayerInfoStatic(static_cast<int>(engine::text::ParseInt(rewardId)));
    } catch (const std::invalid_argument&) {
        engine::Log::Warning("The reward '{}' isn't a card", rewardId);
        return nullptr;
    }
}

const PlayerInfoStatic* CardGrants::GetRandomAvailableCard(const std::string& rarity,
                                                           const std::string& cardPool) const {
    const auto drawn =
        CardPools::GetCardsFromPoolByRarity(CardPools::GetPool(cardPool), rarity, 1, {.allowDuplicates = true});
    return drawn.empty() ? nullptr : drawn.front();
}

std::vector<const PlayerInfoStatic*> CardGrants::GetPoolOfAvailableCards(const std::string& rarity, int arenaId,
                                                                         Chests::ChestOrigin origin,
                                                                         const std::vector<int>& exclusions,
                                                                         const std::vector<int>& inclusions,
                                                                         bool unownedCardsOnly) const {
    const auto contains = [](const std::vector<int>& ids, int id) {
        return std::find(ids.begin(), ids.end(), id) != ids.end();
    };
    std::vector<const PlayerInfoStatic*> found;
    for (const PlayerInfoStatic* card : inventory.playerInfoStatic) {
        if (card->rarity != rarity || card->IsNonDiscoverable() || contains(exclusions, card->id)) continue;
        if (inclusions.empty() ? card->Arena() > arenaId : !contains(inclusions, card->id)) continue;
        found.push_back(card);
    }
    if (!unownedCardsOnly && !ChurnManager::GrantUnownedCard(origin, rarity)) return found;
    std::vector<const PlayerInfoStatic*> unowned;
    std::copy_if(found.begin(), found.end(), std::back_inserter(unowned), [](auto* card) { return card->IsLocked(); });
    return unowned.empty() ? found : unowned;
}

std::string CardGrants::GetEndStateCardString(const std::vector<std::pair<int, int>>& cards) {
    constexpr std::size_t trackedCards = 16;
    std::string text;
    for (std::size_t i = 0; i < std::max(trackedCards, cards.size()); ++i) {
        const auto [id, copies] = i < cards.size() ? cards[i] : std::pair(0, 0);
        text += fmt::format("{}{}_{}", i == 0 ? "" : "_", id, copies);
    }
    return text;
}
