#pragma once

#include "engine/core/Event.h"
#include "game/challenge/ChallengeDate.h"
#include "game/challenge/DailyChallengeUserInfo.h"

#include <memory>
#include <vector>

class IDailyChallengeCallbacks;

/// One challenge for each day of the player's calendar: keeps its progress, marks the days that were won, counts the
/// streak and reminds of tomorrow.
///
/// A player's game never asks for it. Its first use makes it, and from then on it listens to all analytics events.
class DailyChallengeController {
public:
    static constexpr const char* DAILY_CHALLENGE_NOTIFICATION_TYPE = "DailyChallengeNotification";
    static constexpr const char* KEY_CLEAR_DC_SAVED_FILE = "ClearedDCSavedFiles";
    static constexpr int WIN_STREAK_DAYS = 2; ///< So many days after the last completion the streak is lost.

    static DailyChallengeController& Instance();
    /// Never makes the controller.
    static bool IsDailyChallengeInit() { return instance != nullptr && instance->userInfo; }

    inline static engine::Event<ChallengeDate> OnDateSelected;

    /// `dailyChallengeStr` is empty, or {"notificationEnabled": true, "notifications": [tags of texts]}; anything else
    /// throws.
    void Init(const std::string& dailyChallengeStr, std::shared_ptr<IDailyChallengeCallbacks> host,
              bool clearCompletedSavedFile);
    /// Makes today's challenge the current one, and notices a new day.
    void CheckForTodaysDailyChallenge();
    /// Makes another day's challenge the current one. Throws when there is no such day.
    void OnNewDateSelected(ChallengeDate date);

    ChallengeDate GetCurrentDailyChallengeDate() const { return currentDailyChallengeDate; }
    /// As of the last daily check.
    ChallengeDate GetTodaysDate() const { return todaysDate; }
    std::string GetCurrentDailyChallengeKey() const { return currentDailyChallengeDate.FormatAsSaveKey(); }
    /// "Mar. 5", or "Mar. 5 / Streak 3".
    std::string GetDailyChallengeDateString(bool withStreak, const std::string& streakText, bool useLocalization) const;

    // ------------------------------------------------ progress; empty for a day that has none
    std::string GetTodaysChallenge() const { return GetSavedChallenge(GetCurrentDailyChallengeKey()); }
    std::string GetSavedChallenge(const std::string& date) const;
    /// Those in the older format.
    DailyChallengeUserInfo::OldProgress GetSavedChallenges() const;
    void SaveCurrentDailyChallengeProgress(const std::string& currentDailyChallengeProgressJson,
                                           bool removeOldestProgress);
    void ClearCurrentDailyChallengeProgress();

    // ------------------------------------------------ winning
    /// A day counts once.
    void OnDailyChallengeCompleted(bool deleteSavedFile, bool sendDefaultEvents);
    int GetDailyChallengeWinStreak() const { return userInfo ? userInfo->dailyChallengeWinStreak : 0; }
    static int GetCompletedDays(ChallengeDate month);

    // Whether the local day of `newDate` is at most, or at least, so many days after that of `oldDate`. Both are UTC.
    static bool WithinDays(engine::DateTime oldDate, engine::DateTime newDate, int days);
    static bool AfterDays(engine::DateTime oldDate, engine::DateTime newDate, int days);

    // ------------------------------------------------ the calendar's buttons, for the host
    void OnPlayClicked();
    void OnCheckClicked();
    void OnCloseClicked();

    // ------------------------------------------------ for testers; in a player's game they do nothing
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

    std::optional<DailyChallengeUserInfo> userInfo; ///< None before `Init`.
    std::shared_ptr<IDailyChallengeCallbacks> callbacks;
    NotificationInfo notificationInfo;
    ChallengeDate currentDailyChallengeDate, todaysDate;
};
