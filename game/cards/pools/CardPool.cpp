/*
 * Works out which cards of a rarity can be drawn from a pool, and with what weight. `Candidates`
 * takes the listed cards first, then adds the remaining ones with `defaultWeight`, and passes both
 * through `CanUseInfoStatic`. `RebalanceWeightList` then corrects the weights for listed cards
 * that can't be drawn yet. The cards come from the shared `Inventory`, which has to exist before a
 * call.
 */
#include "game/cards/pools/CardPool.h"

#include "engine/core/Fields.h"
#include "engine/core/Text.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/utilities/WeightedTableUtils.h"
#include "game/persistence/record/UserData.h"

#include <algorithm>

void CardPoolItem::Describe(engine::Fields& f) { f("infoStaticId", infoStaticId)("weight", weight); }

void CardPool::Describe(engine::Fields& f) {
    f("name", name)("ignoreArena", ignoreArena)("enforceExplicitCards", enforceExplicitCards);
    f("defaultWeight", defaultWeight)("cards", cards);
}

// Without user data the arena counts as 0, so cards of later arenas fail unless `ignoreArena` is
// set.
bool CardPool::CanUseInfoStatic(const PlayerInfoStatic& card) const {
    const int arena = UserData::Instance() ? UserData::Instance()->Arena() : 0;
    return !card.IsNonDiscoverable() && (ignoreArena || card.Arena() <= arena);
}

std::vector<CardPool::Weighted> CardPool::Candidates(std::string_view rarity, bool unownedOnly) const {
    // If only cards that the player doesn't own are drawn, `ignoreArena` and `defaultWeight` don't apply.
    if (unownedOnly && (ignoreArena || defaultWeight != 1))
        return CardPool{.name = name, .cards = cards}.Candidates(rarity, true);
    std::vector<Weighted> candidates;
    std::vector<float> listedWeights;
    const auto add = [&](const PlayerInfoStatic& card, float weight) {
        // The first weight of a card wins. Without this test, the second loop would add each
        // listed card again with `defaultWeight`.
        const auto same = [&](const Weighted& each) { return each.card == &card; };
        if (CanUseInfoStatic(card) && std::none_of(candidates.begin(), candidates.end(), same))
            candidates.push_back({&card, weight});
    };
    const auto isOfRarity = [&](const PlayerInfoStatic& card) {
        return engine::text::EqualsIgnoreCase(card.rarity, rarity);
    };

    for (const CardPoolItem& item : cards) {
        const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(item.infoStaticId);
        if (card == nullptr || !isOfRarity(*card)) continue;
        // This also counts listed cards that can't be drawn now, because the rebalancing needs the
        // table as it was planned.
        listedWeights.push_back(item.weight);
        add(*card, item.weight);
    }
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        if (isOfRarity(*card)) add(*card, defaultWeight);

    if (!listedWeights.empty()) {
        std::vector<float> weights;
        for (const Weighted& each : candidates) weights.push_back(each.weight);
        weights = WeightedTableUtils::RebalanceWeightList(listedWeights, weights);
        for (std::size_t i = 0; i < weights.size(); ++i) candidates[i].weight = weights[i];
    }
    // This has to follow the rebalancing, so that owned cards still count there. With a
    // `defaultWeight` of 0, unlisted cards drop out here.
    std::erase_if(candidates,
                  [&](const Weighted& each) { return each.weight <= 0 || (unownedOnly && !each.card->IsLocked()); });
    return candidates;
}
