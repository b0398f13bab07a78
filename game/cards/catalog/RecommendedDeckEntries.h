#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}
class CatalogCheck;

struct RecommendedDeckEntryData {
    int arena = 0;
    std::vector<std::string> cardName; ///< For people who read the file.
    std::vector<int> cardID;
    void Describe(engine::Fields& f);
};

/// Recommended decks, each for an arena.
struct RecommendedDeckEntries {
    static constexpr std::size_t deckSize = 5;
    std::vector<RecommendedDeckEntryData> RecommendedDecks;

    static const RecommendedDeckEntries& Current();
    /// Returns the decks of this arena and of the one before it, starting with the last in the file. For arenas above
    /// the last one that has decks, returns the decks of that last one.
    std::vector<const RecommendedDeckEntryData*> ForArena(int arena) const;

    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};
