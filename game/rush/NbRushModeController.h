#pragma once

#include "engine/core/DateTime.h"
#include "game/core/singletons/StrictSingleton.h"
#include "game/rush/LeaderboardBotHandler.h"
#include "game/rush/RushModeConfig.h"

class PlayerStat;

/// A short contest against simulated rivals. It runs in a cycle: a cooldown, a window in which the player can start a
/// rush, and the rush.
///
/// The shipped game never starts it. Only the testers' window does. The code that starts it is called its host: it
/// reports the player's level and scores, and listens to the events. The player gets no rewards. Times are in seconds.
class NbRushModeController : public StrictSingleton<NbRushModeController> {
public:
    using Reward = RushModeConfig::Reward;

    // Raised to update the countdown of the current phase.
    inline static engine::Event<double> OnRushModeRemainingTimeUpdated, OnRushModeWindowTimeUpdated,
        OnRushCooldownTimeUpdated;
    // Also raised for a stored state when it is loaded.
    inline static engine::Event<> OnRushModeStarted, OnRushWindowCountdownStarted, OnRushWindowCountdownEnds;
    inline static engine::Event<PlayerStat&> OnRushModeEnds; ///< Passes the analytics report before it is sent.
    inline static engine::Event<bool> OnRushModeEnabled;     ///< Raised after each attempt to read the configuration.

    // ------------------------------------------------ the state
    bool Ready() const { return currentRushGame && rushEnabled; }
    /// Returns whether the mode is ready and the player's level is high enough.
    bool RushEnabled() const;
    bool HasRushModeStarted() const;
    bool HasRushModeWindowCountdownStarted() const;
    /// Returns whether a new configuration was read and no rush has begun since.
    bool IsRushModeRestarted() const { return rushModeRestarted; }
    const std::optional<RushModeConfig>& CurrentRushGame() const { return currentRushGame; }

    /// Returns the remaining seconds of the rush, without fractions, or -1 if none is running.
    double RushModeTimeLeft() const;
    double RushModeCooldown() const;
    double RushWindowTimeLeft() const;

    bool ShouldShowInterstitialOnWin() const;
    bool ShouldShowRushButtonDuringCooldown() const;

    // ------------------------------------------------ calls from the host
    void SetCurrentLevel(int level);
    /// Starts a rush, whether or not a window is open.
    void StartRushMode();
    void OnRushScored(int scoreGranted);
    /// A pause extends the rush or the cooldown by its length, but not the window.
    void PauseRushGame();
    void ResumeRushGame();
    bool IsRushGamePaused() const { return isRushGamePaused; }

    // ------------------------------------------------ scores, ranks (0 is first place) and rewards
    int LatestRushScore() const;
    int GetPlayerRank() const;
    int GetPlayerFinalRank() const;
    LeaderboardBotHandler::Field GetLeaderBoardData(const std::string& playername) const;
    /// Returns the reward for the current rank.
    Reward GetPlayerReward() const;
    std::vector<Reward> GetRewards() const;
    Reward GetDefaultReward() const;
    /// Returns the reward of the last rush.
    Reward GetFinalReward() const;
    /// Only returns the reward. Neither gives it to the player nor removes it.
    Reward RedeemRushRewards() const { return GetFinalReward(); }

    // ------------------------------------------------ reminders
    /// Schedules a reminder for the next window.
    void ScheduleNotification() const;
    static void ScheduleNotification(engine::DateTime time);

    void OnCreate() override;
    void OnUpdate() override;

private:
    void InitRushModeState();
    void LoadNewConfig();
    void LoadRunningRush();
    void CheckRushModeStatus();
    bool CheckLevel() const;
    void Tick();
    void CheckToStartTimeWindowCountdown();
    void CheckToStopTimeWindow();
    void CheckToStopRushMode();
    void RemindOnceNotificationsAreReady();

    std::optional<RushModeConfig> currentRushGame;
    bool rushEnabled = false, rushModeRestarted = false, isRushGamePaused = false;
    float timePassed = 1; // so that `Tick` already runs in the first frame
};
