#include "game/cards/catalog/RecommendedDeckEntries.h"

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/bundles/Catalog.h"

#include <ranges>
#include <set>

static Catalog<RecommendedDeckEntries> recommendedDeckCatalog("data/RecommendedDeckData",
                                                              &AssetManager::LoadRecommendedDeckData);

void RecommendedDeckEntryData::Describe(engine::Fields& f) {
    f("arena", arena)("cardName", cardName)("cardID", cardID);
}
void RecommendedDeckEntries::Describe(engine::Fields& f) { f("RecommendedDecks", RecommendedDecks); }

const RecommendedDeckEntries& RecommendedDeckEntries::Current() { return recommendedDeckCatalog.Get(); }

std::vector<const RecommendedDeckEntryData*> RecommendedDeckEntries::ForArena(int arena) const {
    int highest = 0;
    for (const RecommendedDeckEntryData& deck : RecommendedDecks) highest = std::max(highest, deck.arena);
    const int lowestShown = std::min(arena - 1, highest);
    std::vector<const RecommendedDeckEntryData*> shown;
    for (const RecommendedDeckEntryData& deck : std::views::reverse(RecommendedDecks))
        if (deck.arena >= lowestShown && deck.arena <= arena) shown.push_back(&deck);
    return shown;
}

void RecommendedDeckEntries::Audit(CatalogCheck& check) const {
    for (const RecommendedDeckEntryData& deck : RecommendedDecks) {
        const std::set different(deck.cardID.begin(), deck.cardID.end());
        check.That(deck.cardID.size() == deckSize && different.size() == deckSize,
                   "a deck of arena {} hasn't five different cards", deck.arena);
        for (const int id : different) {
            const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(id);
            check.That(card != nullptr && card->arena <= deck.arena && !card->nonDiscoverable,
                       "card {} can't be found up to arena {}", id, deck.arena);
        }
    }
}
