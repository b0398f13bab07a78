#pragma once

#include "game/battle/match/MatchDescription.h"

#include <array>

/// What is known of a recording without reading it. The names of the fields are the keys in the cloud.
struct CassetteMetadata {
    static constexpr int maxBosses = 7;
    template <class T> using ByCard = std::array<T, MatchSide::deckSize>;

    std::string path; ///< Its name, in the database and among the files.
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
    int player_wins = 0, player_loses = 0; ///< Of those who played against it.
    bool userRecording = false, user_cassettes_only_mode = false;
    std::int64_t recording_time = 0, last_played = 0; ///< UTC ticks.
    bool is_dev_mode = false;
    bool pinch = false; ///< Made to trouble a player who keeps winning with one deck.
    std::int64_t total_time_played = 0;

    // Not stored.
    std::string address; ///< The node of the database where it was found, and where its counters are.
    bool isSeed = false; ///< It came with the game.

    static ByCard<int> DefaultCards(int arena);
    /// `path`, from the mode, the result, the waves and `uuid`.
    std::string MakePath() const;
    /// Throws `std::invalid_argument` unless a match could be played with it. It may come from anybody.
    void Check() const;
    std::vector<MatchCard> Deck() const;

    std::int64_t Plays() const { return std::int64_t{player_wins} + player_loses; }
    /// The higher, the easier.
    std::int64_t PlayerWinRatio100() const;
    int PlayerWinPercentage() const;
    static bool IsWithinAcceptablePlayerWinPercentage(float target, float actual, std::int64_t sampleSize);
    /// Where only players' recordings are played, old ones and those of the wrong difficulty make room for new ones.
    bool UserCassetteOutdated() const;

    std::string ToString() const;
    void Describe(engine::Fields& f);
};
