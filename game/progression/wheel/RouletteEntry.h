#pragma once

#include <span>
#include <string>
#include <vector>

namespace engine {
class Fields;
class Random;
} // namespace engine

/// A prize that the wheel may show.
struct RouletteEntry {
    int uid = 0;
    std::string type; ///< "coin", "gem", "trophy", "eventticket", "card", "cardrandom" or "chest", in any case.
    std::string id;   ///< The card's number, a rarity, or a kind of chest with anything behind a "_".
    int amount = 0;
    int weight = 0;
    std::string color; ///< "blue", "green", "orange", "pink", "purple", "red" or "yellow".

    bool CanBeDrawn() const { return !type.empty() && weight > 0; }
    void Describe(engine::Fields& f);
};

struct RouletteCatalog {
    std::vector<RouletteEntry> dailySpin;

    /// So many entries by their weights; one may come several times. None when no entry can be drawn.
    static std::vector<RouletteEntry> Draw(std::vector<RouletteEntry> entries, int count, engine::Random& random);
    void Describe(engine::Fields& f);
};
