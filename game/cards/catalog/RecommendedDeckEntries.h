#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}
class CatalogCheck;

struct RecommendedDeckEntryData {
    int arena = 0;
    std::vector<std::string> cardName; ///< For whoever reads the file.
    std::vector<int> cardID;
    void Describe(engine::Fields& f);
};

/// Decks that do well, each for an arena.
struct RecommendedDeckEntries {
    static constexpr std::size_t deckSize = 5;
    std::vector<RecommendedDeckEntryData> RecommendedDecks;

    static const RecommendedDeckEntries& Current();
    /// Those of this arena and of the one before it, the file's last first. Far above them all, the highest.
    std::vector<const RecommendedDeckEntryData*> ForArena(int arena) const;

    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};
