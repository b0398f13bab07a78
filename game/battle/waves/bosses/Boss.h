#pragma once

#include "engine/values/Color.h"
#include "engine/drawing/Picture.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

enum class BossMode { Event, Coop, PVP };

/// What a roll can land on: one boss, or several that come together.
struct Boss {
    static constexpr int randomSlot = -1;
    /// How likely the record is in each boss round. 0: it isn't offered.
    using Chances = std::vector<int>;

    std::string title;
    std::vector<std::string> kinds; ///< As the file names its slots; "?" is any kind.
    bool allowDuplicates = false;   ///< A random slot may repeat a kind of the record.
    float spacing = 1;              ///< Seconds between its bosses.
    float hpModifier = 1;
    std::vector<Chances> arenaInfo; ///< For each arena.
    std::vector<Chances> winsInfo;  ///< In a special event, for each number of wins.

    std::vector<int> bosses; ///< Each slot's place among the picker's kinds. A random one keeps what it has rolled.

    // For each slot, once the record is offered.
    std::vector<bool> random; ///< It was rolled just then.
    std::vector<std::string> bossNames;
    std::vector<engine::Picture> icons;
    std::vector<engine::Color> bossColors;
    int currentChances = 0;

    const std::vector<Chances>& GetCurrentInfo(BossMode mode) const {
        return mode == BossMode::Event ? winsInfo : arenaInfo;
    }
    /// 0 where the record says nothing; with `useLast` its last arena and round stand for all later ones.
    int ChanceAt(BossMode mode, int arena, int round, bool useLast) const;
    /// The title with the kinds that were rolled, "Twins~King~Golem", so that a replay can repeat them.
    std::string GetRecordingTitle() const;

    void Describe(engine::Fields& f);
};

} // namespace TDCore
