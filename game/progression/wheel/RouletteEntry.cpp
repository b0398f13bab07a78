/*
 * Describes the wheel's prizes for loading and draws a set of them by weight. `Draw` shuffles the
 * entries, then walks around them in a circle, using up a random amount of weight for each prize.
 */
#include "game/progression/wheel/RouletteEntry.h"

#include "engine/core/Fields.h"
#include "engine/core/Random.h"

#include <algorithm>

void RouletteEntry::Describe(engine::Fields& f) {
    f("uid", uid)("type", type)("id", id)("amount", amount)("weight", weight)("color", color);
}

void RouletteCatalog::Describe(engine::Fields& f) { f("dailySpin", dailySpin); }

std::vector<RouletteEntry> RouletteCatalog::Draw(std::vector<RouletteEntry> entries, int count,
                                                 engine::Random& random) {
    // Without this, the loop below would never end, because no entry could use up the weight.
    if (std::ranges::none_of(entries, &RouletteEntry::CanBeDrawn)) return {};
    int totalWeight = 0; // of all entries except the one that the shuffle moves to the front
    for (int place = static_cast<int>(entries.size()) - 1; place >= 1; --place) {
        std::swap(entries[place], entries[random.Range(0, place + 1)]);
        totalWeight += std::max(0, entries[place].weight);
    }
    std::vector<RouletteEntry> drawn;
    std::size_t cursor = 0; // each draw continues where the last one ended
    while (std::ssize(drawn) < count)
        for (int weightRemaining = std::max(1, random.Range(0, totalWeight)); weightRemaining > 0;) {
            const RouletteEntry& entry = entries[cursor++ % entries.size()];
            if (entry.CanBeDrawn() && (weightRemaining -= entry.weight) <= 0) drawn.push_back(entry);
        }
    return drawn;
}
