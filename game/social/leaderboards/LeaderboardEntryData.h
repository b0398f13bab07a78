#pragma once

#include "engine/core/Fields.h"

#include <array>
#include <cstdint>
#include <string>

/// A deck on a leaderboard. It can come from another player's device, so nothing in it can be trusted.
struct LeaderboardDeck {
    static constexpr std::size_t size = 5;
    std::array<int, size> cards{}, levels{}; ///< `levels` contains levels as the game displays them.
    std::array<int, size> perks{-1, -1, -1, -1, -1};

    /// Describes the fields as part of the entry. They are named "c0" to "c4", "l0" to "l4" and "p0" to "p4", with
    /// `prefix` in front.
    void DescribeWithPrefix(engine::Fields& f, const std::string& prefix);
};

/// An entry on the leaderboard for duels.
struct LeaderboardEntryData {
    std::string nickname;
    int trophies = 0;
    LeaderboardDeck deck;
    std::int64_t time = 0; ///< In Unix milliseconds. 0 for a bot.
    bool isVip = false;

    void Describe(engine::Fields& f);
};

/// An entry on the leaderboard for co-op.
struct CoopLeaderboardEntryData {
    struct Player {
        std::string name;
        int trophies = 0;
        float crit = 0;
        LeaderboardDeck deck;
        bool isVip = false;
    };
    int wave = 0;
    Player p1, p2; ///< `p1` has written the entry.
    std::int64_t time = 0;

    void Describe(engine::Fields& f);
};
