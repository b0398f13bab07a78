#pragma once

#include "engine/drawing/Picture.h"

#include <set>
#include <span>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

/// Tells the menu in which arenas each boss is met.
class BossArenaInfo {
public:
    struct BossGate {
        std::string bossName; ///< Twins are joined by "_".
        int arenaMin = 0, arenaMax = 99;

        /// One for each boss of the name that has a picture.
        std::vector<engine::Picture> BossIcons() const;
        void Describe(engine::Fields& f);
    };

    /// In the order in which they are shown. They are read once.
    static const std::vector<BossGate>& AllBossGates();
    static std::vector<BossGate> BossesAtArena(int arena);
    /// Those of a recording's bosses that this arena doesn't have.
    static std::set<std::string> CassetteBossesOutsideArena(std::span<const std::string> recordedBosses, int arena);
};

} // namespace TDCore
