#pragma once

#include <span>
#include <string>
#include <vector>

namespace engine {
class Fields;
class Random;
} // namespace engine

/// A prize that the wheel can show.
struct RouletteEntry {
    int uid = 0;
    /// "coin", "gem", "trophy", "eventticket", "card", "cardrandom" or "chest". Case is ignored.
    std::string type;
    /// The card's number, a rarity, or a type of chest. In a type of chest, "_" and anything after it are ignored.
    std::string id;
    int amount = 0;
    int weight = 0;
    std::string color; ///< "blue", "green", "orange", "pink", "purple", "red" or "yellow".

    bool CanBeDrawn() const { return !type.empty() && weight > 0; }
    void Describe(engine::Fields& f);
};

struct RouletteCatalog {
    std::vector<RouletteEntry> dailySpin;

    /// Draws `count` entries by weight, possibly the same one repeatedly. Returns nothing if no entry can be drawn.
    static std::vector<RouletteEntry> Draw(std::vector<RouletteEntry> entries, int count, engine::Random& random);
    void Describe(engine::Fields& f);
};
