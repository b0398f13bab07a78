#pragma once

#include "engine/drawing/Picture.h"
#include "engine/values/Color.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

enum class BossMode { Event, Coop, PVP };

/// A record of the boss database, on which a roll can land: one boss, or several that come in the same wave.
struct Boss {
    static constexpr int randomSlot = -1;
    /// How likely the record is in each boss round.
    using Chances = std::vector<int>;

    std::string title;
    std::vector<std::string> kinds; ///< The kind of boss in each slot, or "?" for any kind.
    bool allowDuplicates = false;   ///< Whether a random slot may repeat a kind of the record.
    float spacing = 1;              ///< Seconds between the record's bosses.
    float hpModifier = 1;
    std::vector<Chances> arenaInfo; ///< The chances in each arena.
    std::vector<Chances> winsInfo;  ///< The chances in a special event, for each number of wins.

    /// For each slot, an index into `BossPicker::bossPrefabs`. Random slots keep the kind that was rolled.
    std::vector<int> bosses;

    // Filled in during the match. Lists are indexed by slot.
    std::vector<bool> random; ///< Whether the slot was rolled for this offer.
    std::vector<std::string> bossNames;
    std::vector<engine::Picture> icons;
    std::vector<engine::Color> bossColors;
    int currentChances = 0;

    const std::vector<Chances>& GetCurrentInfo(BossMode mode) const {
        return mode == BossMode::Event ? winsInfo : arenaInfo;
    }
    /// Returns the record's chance, or 0 if it has none. With `useLast`, its last arena and last round also apply to
    /// all later ones.
    int ChanceAt(BossMode mode, int arena, int round, bool useLast) const;
    /// Returns the title with the kinds that were rolled, such as "Twins~King~Golem", so that a replay can repeat them.
    std::string GetRecordingTitle() const;

    void Describe(engine::Fields& f);
};

} // namespace TDCore
