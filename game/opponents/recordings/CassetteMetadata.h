#pragma once

#include "game/battle/match/MatchDescription.h"

#include <array>

/// What is known about a recording without reading its text. Most fields are named like their keys in the cloud.
struct CassetteMetadata {
    static constexpr int maxBosses = 7;
    template <class T> using ByCard = std::array<T, MatchSide::deckSize>;

    std::string path; ///< The name of its node in the database and of its file.
    int arena = 0;
    ByCard<int> CardIds = DefaultCards(0), CardLevels{}, CardPerks{-1, -1, -1, -1, -1};
    ByCard<std::string> CardNames;
    std::array<std::string, maxBosses> Bosses;
    std::string game_type;
    float critical_mul = 1, opp_critical_mul = 1;
    int attack_level = 0, defense_level = 0, opp_attack_level = 0, opp_defense_level = 0;
    std::string version;
    int wave_reached = 0;
    std::string result;
    std::string player_name;
    int trophies = 0;
    std::string uuid;
    int player_wins = 0, player_loses = 0; ///< Results of the players who played against it.
    bool userRecording = false, user_cassettes_only_mode = false;
    std::int64_t recording_time = 0, last_played = 0; ///< In UTC ticks.
    bool is_dev_mode = false;
    bool pinch = false; ///< Meant for players who keep winning with the same deck.
    std::int64_t total_time_played = 0;

    // Not stored.
    std::string address; ///< Its node in the database, which also has its counters.
    bool isSeed = false; ///< Whether it came with the game.

    static ByCard<int> DefaultCards(int arena);
    /// Returns the value for `path`, which includes the mode, the waves and `uuid`.
    std::string MakePath() const;
    /// Throws `std::invalid_argument` if a value is invalid. Anybody can upload a recording.
    void Check() const;
    std::vector<MatchCard> Deck() const;

    std::int64_t Plays() const { return std::int64_t{player_wins} + player_loses; }
    /// Returns the players' wins for every 100 losses against this recording. Returns 1 if they have never won, or else
    /// a very high number if they have never lost.
    std::int64_t PlayerWinRatio100() const;
    int PlayerWinPercentage() const;
    static bool IsWithinAcceptablePlayerWinPercentage(float target, float actual, std::int64_t sampleSize);
    /// For when players only meet players' recordings. Returns whether this one should make room for new ones, because
    /// it is old or has the wrong difficulty.
    bool UserCassetteOutdated() const;

    std::string ToString() const;
    void Describe(engine::Fields& f);
};
