/*
 * Loads the card pools and draws random cards from them. The pools live in one catalog, which
 * `GetPool` searches and returns pointers into. `GetCardsFromPoolByRarity` asks the pool for its
 * candidates once, then calls `DrawOne` until it has enough cards or nothing is left. The list of
 * used ids carries the state between draws, and between calls if the caller passes its own list.
 */
#include "game/cards/pools/CardPools.h"

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/churn/ChurnManager.h"
#include "game/core/bundles/Catalog.h"
#include "game/core/utilities/NbRandom.h"

#include <algorithm>
#include <set>

namespace {

struct CardPoolCatalog {
    std::vector<CardPool> pools;
    void Describe(engine::Fields& f) { f("pools", pools); }
    void Check(CatalogCheck& check) const { check.That(!pools.empty(), "there are no pools"); }
    void Audit(CatalogCheck& check) const;
};

/// Fails if the basic pool lists no card of some rarity, because a new rarity needs weights for its cards.
void CardPoolCatalog::Audit(CatalogCheck& check) const {
    for (const CardPool& pool : pools) {
        if (pool.name != "BasicCardPool" || !pool.enforceExplicitCards) continue;
        // Collects rarities, not cards: one listed card is enough for its whole rarity. Ids that
        // the inventory doesn't know are skipped.
        std::set<std::string> listed;
        for (const CardPoolItem& item : pool.cards)
            if (const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(item.infoStaticId))
                listed.insert(card->rarity);
        for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
            check.That(listed.contains(card->rarity), "CARD {}-{} MISSING FROM BASIC CARD POOL", card->id, card->name);
    }
}

AssetManager::Text LoadPoolsOrShipped() {
    // Published pool data takes precedence, and the bundled file is only read if there is none.
    const AssetManager::Text published = AssetManager::LoadPoolData();
    return published ? published : engine::Assets::TryRead("bundles/data/cardPools.json");
}
Catalog<CardPoolCatalog> poolCatalog("data/cardPools", &LoadPoolsOrShipped);

const std::vector<CardPool>& Pools() { return poolCatalog.Get().pools; }

/// Returns nullptr if there is nothing left to draw.
const PlayerInfoStatic* DrawOne(const std::vector<CardPool::Weighted>& from, const std::vector<int>& used) {
    // Used cards weigh 0, so they neither add to the total nor get drawn, and the others keep
    // their proportions.
    const auto weight = [&](const CardPool::Weighted& each) {
        return std::find(used.begin(), used.end(), each.card->id) == used.end() ? each.weight : 0;
    };
    float total = 0;
    for (const auto& each : from) total += weight(each);
    // Walks along the weights until the point is used up. With weights 1 and 3 and a random number
    // of 0.5, the point is 2, the first card leaves 1, and the second brings it to -2 and is
    // drawn.
    float point = NbRandom::NextFloat() * total;
    const PlayerInfoStatic* last = nullptr;
    for (const auto& each : from) {
        if (weight(each) <= 0) continue;
        // Remembered before the test below, so that a rounding error at the end of the list still
        // yields a card. It stays null if each weight is 0.
        last = each.card;
        point -= weight(each);
        if (point < 0) break;
    }
    return last;
}

} // namespace

const CardPool* CardPools::GetPool(const std::string& name) {
    const auto& pools = Pools();
    for (const CardPool& pool : pools)
        if (engine::text::EqualsIgnoreCase(pool.name, name)) return &pool;
    // An empty name gets the first pool without a warning.
    if (!name.empty()) engine::Log::Warning("There is no card pool '{}'", name);
    if (!pools.empty()) return &pools.front();
    engine::Log::Error("There are no card pools");
    return nullptr;
}

std::vector<const PlayerInfoStatic*>
CardPools::GetCardsFromPoolByRarity(const CardPool* pool, const std::string& rarity, int count, const Draw& draw) {
    if (pool == nullptr) return {};
    std::vector<int> ownUsed;
    // Without a list from the caller, ids are only remembered for this call.
    std::vector<int>& used = draw.existingUsedCards != nullptr ? *draw.existingUsedCards : ownUsed;
    const std::vector<int> none;
    // `ChurnManager` is only asked if the caller didn't already demand unowned cards and gave an
    // origin.
    bool unowned = draw.unownedOnly || (draw.origin != Chests::ChestOrigin::Unassigned &&
                                        ChurnManager::GrantUnownedCard(draw.origin, rarity));
    auto candidates = pool->Candidates(rarity, unowned);

    std::vector<const PlayerInfoStatic*> drawn;
    while (std::ssize(drawn) < count) {
        // With duplicates allowed, `DrawOne` gets an empty list, but the ids are still recorded in
        // `used` for the caller.
        const PlayerInfoStatic* card = DrawOne(candidates, draw.allowDuplicates ? none : used);
        if (card != nullptr) {
            used.push_back(card->id);
            drawn.push_back(card);
        } else if (std::exchange(unowned, false)) {
            // The unowned cards ran out, so the rest comes from all candidates. `unowned` is now
            // false, so this happens at most once, and the next failure ends the loop.
            candidates = pool->Candidates(rarity, false);
        } else {
            break;
        }
    }
    return drawn;
}
