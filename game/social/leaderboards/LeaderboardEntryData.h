#pragma once

#include "engine/core/Fields.h"

#include <array>
#include <cstdint>
#include <string>

/// A deck on a leaderboard. All in it is its writer's word.
struct LeaderboardDeck {
    static constexpr std::size_t size = 5;
    std::array<int, size> cards{}, levels{}; ///< Levels as they are shown.
    std::array<int, size> perks{-1, -1, -1, -1, -1};

    /// Its members stand among those of its entry: "c0" to "c4", "l0" to "l4" and "p0" to "p4", after a prefix.
    void DescribeWithPrefix(engine::Fields& f, const std::string& prefix);
};

/// A player on the board of duels.
struct LeaderboardEntryData {
    std::string nickname;
    int trophies = 0;
    LeaderboardDeck deck;
    std::int64_t time = 0; ///< Unix milliseconds; 0 for a bot.
    bool isVip = false;

    void Describe(engine::Fields& f);
};

/// A run on the board of co-op.
struct CoopLeaderboardEntryData {
    struct Player {
        std::string name;
        int trophies = 0;
        float crit = 0;
        LeaderboardDeck deck;
        bool isVip = false;
    };
    int wave = 0;
    Player p1, p2; ///< The first has written it.
    std::int64_t time = 0;

    void Describe(engine::Fields& f);
};
