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

/// Knows in which arenas each boss appears.
class BossArenaInfo {
public:
    struct BossGate {
        std::string bossName; ///< The names of twins are joined with "_".
        int arenaMin = 0, arenaMax = 99;

        /// Returns the pictures of the bosses in `bossName`, if they exist.
        std::vector<engine::Picture> BossIcons() const;
        void Describe(engine::Fields& f);
    };

    /// Returns all entries. Only the first call reads the file.
    static const std::vector<BossGate>& AllBossGates();
    static std::vector<BossGate> BossesAtArena(int arena);
    /// Returns the recorded bosses that this arena doesn't have.
    static std::set<std::string> CassetteBossesOutsideArena(std::span<const std::string> recordedBosses, int arena);
};

} // namespace TDCore
