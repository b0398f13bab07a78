#pragma once

#include "game/core/singletons/SceneSingleton.h"

/// Pauses and forfeits matches, and lets a match with a bot catch up after the player was away.
class MatchInterruptions : public SceneSingleton<MatchInterruptions> {
public:
    static constexpr int MAX_TIME_ALLOWED_IN_BACKGROUND_AI = 30; ///< In seconds.
    static constexpr int AI_CATCHUP_TIMESCALE = 20;

    enum class Notice {
        Disconnected,
        NoInternet,
        Connecting,
        Connected,
        TimedOut,
        ForfeitedOffline,
        ForfeitedAway,
        OpponentLeft,
        OpponentBack,
        OpponentLost, ///< The player has won a duel after leaving it, because the opponent had lost first.
        CaughtUp,
    };
    /// Raised with something that the player must be told, and with the action to run when they respond.
    inline static engine::Event<Notice, const std::function<void()>&> onNotice;
    /// Raised when a forfeit returns the player to the menu. The match must ignore their input from then on.
    inline static engine::Event<> onLeaving;

    /// Pauses the match. Does nothing and returns false in a tutorial, or if the match is over.
    bool PauseGame();
    void RecordPauseTimestamp();
    /// Called when the game is back on the screen. A match with a bot catches up, or is forfeited after a long absence.
    void CheckAICatchup();

    void ForfeitGame(bool isPlayerGotDisconnectedFromInternet);
    bool IsForfeited() const { return isForfeited; }

private:
    /// Returns to the menu. The player's stake stays lost.
    void DisconnectionForfeit();

    std::int64_t latestPauseTimestamp = 0; ///< In UTC ticks.
    bool isForfeited = false;
};
