#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/core/singletons/SceneSingleton.h"

namespace services::realtime {
struct Player;
}

/// The menu's search for another player: it joins a room that suits, or opens one and waits there. When the room is
/// full, however that came about, it settles who the opponent is and hands on to the start of the match.
class Matchmaking : public SceneSingleton<Matchmaking> {
public:
    /// Sends nothing without a connection, over a slow one, or after `AvoidStrangers`: the wait then runs out into a
    /// match with a bot. The range is the arena's, in trophies.
    static void RequestRandomMatch(MatchType type, int range);
    /// Which rooms a player with these trophies may join.
    static std::string TrophyFilter(int trophies, int range);
    /// Seconds for which the player waits for a real opponent.
    static float GetTimeToWaitForRealOpponent(MatchType type, int trophies);
    static constexpr float MATCH_FOUND_MAX_TIME = 20, MATCH_FOUND_BASE_TIME = 5, MATCH_FOUND_MIN_TIME = 3;

    /// Leaves the room, or calls off the way into it.
    static void Cancel();
    /// After one who doesn't play fair: for a while searches find nobody, and end with a bot.
    static void AvoidStrangers();

    /// Milliseconds until somebody entered the room that the last search opened; -1 when nobody did.
    inline static std::int64_t TotalMatchSearchTime = -1;

    /// The other player is the opponent of `GameController::match`.
    inline static engine::Event<> onOpponentEntered;
    /// The host of the room whose code the player gave has a deck that can't be played, and the room was left.
    inline static engine::Event<> onOpponentUnusable;

    void OnCreate() override;
    void OnStart() override;

private:
    static constexpr double secondsWithoutStrangers = 10 * 60;
    inline static double noStrangersUntil = 0; ///< In real time.

    void CreateRoom();
    void CheckStartGame();
    void SkipOpponent(const services::realtime::Player& other);

    MatchType searchedType = MatchType::None;
    std::int64_t searchStartTicks = 0;
    bool isSettled = false; ///< One visit of the menu starts one match.
};
