/*
 * Answers questions about the player's collection by reading the catalog cards and their current
 * state. Queries for a single card look it up by id and give false or 0 for an unknown id. Queries
 * for lists pass a test to Where, which walks the catalog once and keeps its order.
 */
#include "game/cards/inventory/CollectionQueries.h"

#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/Inventory.h"

#include <algorithm>

template <class Test> CollectionQueries::Cards CollectionQueries::Where(Test test) const {
    Cards found;
    for (const PlayerInfoStatic* card : inventory.playerInfoStatic)
        if (test(*card)) found.push_back(card);
    return found;
}

bool CollectionQueries::IsPlayerUnlocked(int id) const {
    const PlayerInfoStatic* card = inventory.GetPlayerInfoStatic(id);
    return card != nullptr && !card->IsLocked();
}
// A locked card counts as 0 copies, whatever its record holds. The check also rules out an unknown
// id, so the pointer can be used.
int CollectionQueries::GetPlayerCopies(int id) const {
    return IsPlayerUnlocked(id) ? inventory.GetPlayerInfoStatic(id)->CardCount() : 0;
}
// The lock isn't considered here. A result of 0 can mean the first level or an unknown id.
int CollectionQueries::GetPlayerLevel(int id) const {
    const PlayerInfoStatic* card = inventory.GetPlayerInfoStatic(id);
    return card != nullptr ? card->Level() : 0;
}
bool CollectionQueries::IsPlayerUpgradeable(int id) const {
    const PlayerInfoStatic* card = inventory.GetPlayerInfoStatic(id);
    return card != nullptr && card->IsUpgradeable();
}

CollectionQueries::Cards CollectionQueries::GetValidPlayersForInventory() const {
    return Where([](const PlayerInfoStatic& card) {
        // A card is left out only if it is locked and both of the other checks call it
        // nondiscoverable.
        return !card.IsLocked() || !card.IsNonDiscoverable() || !card.VipNonDiscoverable();
    });
}

CollectionQueries::Cards CollectionQueries::GetValidPlayersForEvent(bool useDefaultInventory,
                                                                    const std::vector<int>& validPlayers) const {
    return Where([&](const PlayerInfoStatic& card) {
        // Cards named by id are allowed even if they are locked. If useDefaultInventory is false,
        // the ids alone decide.
        return (useDefaultInventory && !card.IsLocked()) ||
               std::find(validPlayers.begin(), validPlayers.end(), card.id) != validPlayers.end();
    });
}

CollectionQueries::Cards CollectionQueries::GetPlayersUnlockedAtArena(int arena) const {
    Cards found =
        Where([&](const PlayerInfoStatic& card) { return card.Arena() == arena && !card.IsNonDiscoverable(true); });
    // The sort is stable, so cards of equal rarity stay in catalog order.
    std::stable_sort(found.begin(), found.end(), [](const PlayerInfoStatic* a, const PlayerInfoStatic* b) {
        return RarityInfo::Of(a->rarity).Order() < RarityInfo::Of(b->rarity).Order();
    });
    return found;
}

CollectionQueries::Cards CollectionQueries::GetPoolOfCards(int arena) const {
    // Cards that can't be found are included, unlike in GetPlayersUnlockedAtArena.
    return Where([&](const PlayerInfoStatic& card) { return card.Arena() == arena && !card.starter; });
}

CollectionQueries::Cards CollectionQueries::GetAllPoolOfCards(int arena, bool nonDiscoverable) const {
    return Where([&](const PlayerInfoStatic& card) {
        return card.Arena() <= arena && card.IsNonDiscoverable() == nonDiscoverable;
    });
}

CollectionQueries::Progress CollectionQueries::GetCollectionProgress() const {
    Progress progress;
    for (const PlayerInfoStatic* card : inventory.playerInfoStatic) {
        if (!card->IsLocked()) ++progress.owned;
        // An owned card counts as collectible even if it can't be found, so owned never exceeds
        // collectible. With two owned cards, two locked ones that can be found and one locked one
        // that can't, the progress is 2 of 4.
        if (!card->IsLocked() || !card->IsNonDiscoverable()) ++progress.collectible;
    }
    return progress;
}
