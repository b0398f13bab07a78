#pragma once

#include "engine/core/DateTime.h"
#include "game/core/singletons/StrictSingleton.h"
#include "game/rush/LeaderboardBotHandler.h"
#include "game/rush/RushModeConfig.h"

class PlayerStat;

/// A short contest against simulated rivals, in a cycle: a cooldown, a window in which a rush is offered, the rush.
///
/// No scene of the game places it; the testers' window is its only host. A host tells it the player's level and what
/// he scores, listens to its events, and gives the reward itself. Times are seconds.
class NbRushModeController : public StrictSingleton<NbRushModeController> {
public:
    using Reward = RushModeConfig::Reward;

    // Once a second, whichever fits the phase.
    inline static engine::Event<double> OnRushModeRemainingTimeUpdated, OnRushModeWindowTimeUpdated,
        OnRushCooldownTimeUpdated;
    // Also for what the controller finds when it is created.
    inline static engine::Event<> OnRushModeStarted, OnRushWindowCountdownStarted, OnRushWindowCountdownEnds;
    inline static engine::Event<PlayerStat&> OnRushModeEnds; ///< The report, before it is sent.
    inline static engine::Event<bool> OnRushModeEnabled;     ///< After each reading of the configuration.

    // ------------------------------------------------ the phase
    bool Ready() const { return currentRushGame && rushEnabled; }
    /// And the player's level is high enough.
    bool RushEnabled() const;
    bool HasRushModeStarted() const;
    bool HasRushModeWindowCountdownStarted() const;
    /// The configuration was read anew, and no rush has begun since.
    bool IsRushModeRestarted() const { return rushModeRestarted; }
    const std::optional<RushModeConfig>& CurrentRushGame() const { return currentRushGame; }

    /// Whole seconds; -1 when no rush runs.
    double RushModeTimeLeft() const;
    double RushModeCooldown() const;
    double RushWindowTimeLeft() const;

    bool ShouldShowInterstitialOnWin() const;
    bool ShouldShowRushButtonDuringCooldown() const;

    // ------------------------------------------------ what the host tells
    void SetCurrentLevel(int level);
    /// Whether or not a window is open.
    void StartRushMode();
    void OnRushScored(int scoreGranted);
    /// The clock runs on, but each second of the pause is added to the rush or the cooldown.
    void PauseRushGame();
    void ResumeRushGame();
    bool IsRushGamePaused() const { return isRushGamePaused; }

    // ------------------------------------------------ ranks, of which 0 is the first, and rewards
    int LatestRushScore() const;
    int GetPlayerRank() const;
    int GetPlayerFinalRank() const;
    LeaderboardBotHandler::Field GetLeaderBoardData(const std::string& playername) const;
    /// What the present rank would earn.
    Reward GetPlayerReward() const;
    std::vector<Reward> GetRewards() const;
    Reward GetDefaultReward() const;
    /// That of the last rush.
    Reward GetFinalReward() const;
    /// Only answers: it neither gives the reward nor forgets it.
    Reward RedeemRushRewards() const { return GetFinalReward(); }

    // ------------------------------------------------ reminders
    /// At the next opening of a window.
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
    float timePassed = 1; // so the first frame ticks
};
