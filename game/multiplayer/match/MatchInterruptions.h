#pragma once

#include "game/core/singletons/SceneSingleton.h"

/// What becomes of a match that its player can't follow for a while: it is caught up, or it is forfeited.
class MatchInterruptions : public SceneSingleton<MatchInterruptions> {
public:
    static constexpr int MAX_TIME_ALLOWED_IN_BACKGROUND_AI = 30; ///< Whole seconds.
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
        CaughtUp,
    };
    /// What the player is to be told, and what his answer does.
    inline static engine::Event<Notice, const std::function<void()>&> onNotice;
    /// The match is left without a result: nothing is to be touched any more.
    inline static engine::Event<> onLeaving;

    /// False in a tutorial, and when the match is over.
    bool PauseGame();
    void RecordPauseTimestamp();
    /// In a match with a bot, when the game is back on the screen.
    void CheckAICatchup();

    void ForfeitGame(bool isPlayerGotDisconnectedFromInternet);
    bool IsForfeited() const { return isForfeited; }

private:
    /// Back to the menu. What was staked stays lost.
    void DisconnectionForfeit();

    std::int64_t latestPauseTimestamp = 0; ///< UTC ticks.
    bool isForfeited = false;
};
