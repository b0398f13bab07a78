#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/core/singletons/SceneSingleton.h"

namespace services::realtime {
struct Player;
}

/// The menu's search for another player. It joins a suitable room, or opens one and waits there. Once the room is full,
/// whether through a search or a room code, it lets the match start.
class Matchmaking : public SceneSingleton<Matchmaking> {
public:
    /// Searches for another player. `range` is the arena's limit for the difference in trophies. Does nothing without a
    /// connection, over a slow one, or for a while after `AvoidStrangers`.
    static void RequestRandomMatch(MatchType type, int range);
    /// Returns the filter for rooms that a player with these trophies may join.
    static std::string TrophyFilter(int trophies, int range);
    /// Returns how many seconds a search lasts if it finds no player.
    static float GetTimeToWaitForRealOpponent(MatchType type, int trophies);
    static constexpr float MATCH_FOUND_MAX_TIME = 20, MATCH_FOUND_BASE_TIME = 5, MATCH_FOUND_MIN_TIME = 3;

    /// Leaves the room, or cancels joining it.
    static void Cancel();
    /// For a while after this call, searches find no players.
    static void AvoidStrangers();

    /// Milliseconds until another player entered the room that a search had opened. -1 until this happens.
    inline static std::int64_t TotalMatchSearchTime = -1;

    /// Raised when the other player has been stored as the opponent in `GameController::match`.
    inline static engine::Event<> onOpponentEntered;
    /// Raised when the player joined by room code, but left again because the other player's deck can't be played.
    inline static engine::Event<> onOpponentUnusable;

    void OnCreate() override;
    void OnStart() override;

private:
    static constexpr double secondsWithoutStrangers = 10 * 60;
    inline static double noStrangersUntil = 0; ///< The real time until which searches find no players.

    void CreateRoom();
    void CheckStartGame();
    void SkipOpponent(const services::realtime::Player& other);

    MatchType searchedType = MatchType::None;
    std::int64_t searchStartTicks = 0;
    bool isSettled = false; ///< Another player was found. Each visit to the menu starts only one match.
};
