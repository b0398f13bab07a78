#pragma once

#include "engine/core/Event.h"
#include "game/challenge/ChallengeDate.h"
#include "game/challenge/DailyChallengeUserInfo.h"

#include <memory>
#include <vector>

class IDailyChallengeCallbacks;

/// One challenge for each day of the player's calendar. Stores the progress, marks the days that were won, counts the
/// win streak and schedules a reminder for the next day.
///
/// The challenges themselves come from a host, which implements `IDailyChallengeCallbacks`. The shipped game has none,
/// so only testers create the controller. It is created on first use, and then listens to all analytics events.
class DailyChallengeController {
public:
    static constexpr const char* DAILY_CHALLENGE_NOTIFICATION_TYPE = "DailyChallengeNotification";
    static constexpr const char* KEY_CLEAR_DC_SAVED_FILE = "ClearedDCSavedFiles";
    /// `Init` resets the streak if the last completion was at least this many days ago.
    static constexpr int WIN_STREAK_DAYS = 2;

    static DailyChallengeController& Instance();
    /// Returns whether `Init` has been called, without creating the controller.
    static bool IsDailyChallengeInit() { return instance != nullptr && instance->userInfo; }

    inline static engine::Event<ChallengeDate> OnDateSelected;

    /// Starts the daily challenge. `dailyChallengeStr` is empty or {"notificationEnabled": true, "notifications": [tags
    /// of texts]}. Throws if it can't be read.
    void Init(const std::string& dailyChallengeStr, std::shared_ptr<IDailyChallengeCallbacks> host,
              bool clearCompletedSavedFile);
    /// Makes today's challenge the current one, and detects a new day.
    void CheckForTodaysDailyChallenge();
    /// Makes another day's challenge the current one. Throws if the date doesn't exist.
    void OnNewDateSelected(ChallengeDate date);

    ChallengeDate GetCurrentDailyChallengeDate() const { return currentDailyChallengeDate; }
    /// Returns today's date as of the last call of `CheckForTodaysDailyChallenge`.
    ChallengeDate GetTodaysDate() const { return todaysDate; }
    std::string GetCurrentDailyChallengeKey() const { return currentDailyChallengeDate.FormatAsSaveKey(); }
    /// Returns a text like "Mar. 5" or "Mar. 5 / Streak 3".
    std::string GetDailyChallengeDateString(bool withStreak, const std::string& streakText, bool useLocalization) const;

    // ------------------------------------------------ progress (an empty string if a day has none)
    std::string GetTodaysChallenge() const { return GetSavedChallenge(GetCurrentDailyChallengeKey()); }
    std::string GetSavedChallenge(const std::string& date) const;
    /// Returns the progress that an older version has stored, until it has been converted.
    DailyChallengeUserInfo::OldProgress GetSavedChallenges() const;
    void SaveCurrentDailyChallengeProgress(const std::string& currentDailyChallengeProgressJson,
                                           bool removeOldestProgress);
    void ClearCurrentDailyChallengeProgress();

    // ------------------------------------------------ winning
    /// Marks the day of the current challenge as won. Has no effect if it was already won.
    void OnDailyChallengeCompleted(bool deleteSavedFile, bool sendDefaultEvents);
    int GetDailyChallengeWinStreak() const { return userInfo ? userInfo->dailyChallengeWinStreak : 0; }
    static int GetCompletedDays(ChallengeDate month);

    // These return whether the local day of `newDate` is at most, or at least, `days` days after that of `oldDate`.
    // Both dates are in UTC.
    static bool WithinDays(engine::DateTime oldDate, engine::DateTime newDate, int days);
    static bool AfterDays(engine::DateTime oldDate, engine::DateTime newDate, int days);

    // ------------------------------------------------ the calendar's buttons, passed on to the host
    void OnPlayClicked();
    void OnCheckClicked();
    void OnCloseClicked();

    // ------------------------------------------------ for testers; without effect for players
    static constexpr const char* KEY_USE_SYSTEM_TIME = "Debug_UseSystemTime";
    static bool UsesSystemTime();
    std::int64_t GetLastShownDailyChallengeTicks() const;
    void UpdateLastShownDailyChallengeTicks(std::int64_t ticks);
    void UpdateDailyChallengeWinStreak(int streak);
    void IncrementDailyChallengeWinStreak() { UpdateDailyChallengeWinStreak(GetDailyChallengeWinStreak() + 1); }

private:
    struct NotificationInfo {
        bool notificationEnabled = false;
        std::vector<std::string> notifications;

        void Describe(engine::Fields& f);
    };

    DailyChallengeController();
    void LoadRecord();
    void Save() const;
    bool CheckInit() const;
    void Forward(void (IDailyChallengeCallbacks::*click)(), const char* name);
    void UpdateWinStreak(engine::DateTime now);
    void ScheduleNotificationForNextDay();

    inline static DailyChallengeController* instance = nullptr;

    std::optional<DailyChallengeUserInfo> userInfo; ///< Unset before `Init`.
    std::shared_ptr<IDailyChallengeCallbacks> callbacks;
    NotificationInfo notificationInfo;
    ChallengeDate currentDailyChallengeDate, todaysDate;
};
