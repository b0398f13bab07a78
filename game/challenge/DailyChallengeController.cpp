/*
 * Runs the daily challenge: it decides which date is being played, stores progress and wins, and
 * tells the host what to show. Init must come first, because it loads userInfo, the record that
 * the other methods read and change. CheckForTodaysDailyChallenge or OnNewDateSelected then sets
 * the current date, under which progress is saved and cleared. A completion updates the record and
 * the calendar's medal, and a new day also schedules a notification for the next one.
 */
#include "game/challenge/DailyChallengeController.h"

#include "engine/core/Json.h"
#include "game/challenge/CalendarGameDate.h"
#include "game/challenge/CalendarIOManager.h"
#include "game/challenge/ChallengeReports.h"
#include "game/challenge/DailyChallengeSaveInfoHandler.h"
#include "game/challenge/IDailyChallengeCallbacks.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/core/utilities/NbRandom.h"
#include "game/core/utilities/Saturating.h"
#include "game/liveops/StartupTracking.h"
#include "game/notifications/NotificationSetup.h"
#include "game/notifications/NotificationsManager.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/transfer/SavedProgress.h"

using engine::DateTime;

namespace {

// Numbers the local calendar days, so that comparisons depend on midnight and not on elapsed
// hours: 23:00 and 01:00 the next morning are one day apart.
std::int64_t LocalDayNumber(DateTime utc) { return utc.ToLocal().ticks / engine::Clock::ticksPerDay; }

/// Converts in two passes. The second one corrects the result near a change to or from summer time.
DateTime LocalToUtc(DateTime local) {
    // For 10:00 at UTC+2, the first pass reads 10:00 as UTC, gets 12:00 local and subtracts the 2
    // hours, giving 08:00. The second pass finds no difference left.
    DateTime utc = local;
    for (int pass = 0; pass < 2; ++pass) utc.ticks -= utc.ToLocal().ticks - local.ticks;
    return utc;
}

} // namespace

DailyChallengeController::DailyChallengeController() {
    Report::WatchForFirstChallenge();
    // When the saved progress is replaced, the record in memory is stale and must be read again,
    // or the next Save would overwrite the new one. Before Init there is nothing to refresh, since
    // Init loads the record itself.
    SavedProgress::OnReplaced.Subscribe(this, [this] {
        if (!userInfo) return;
        LoadRecord();
        CheckForTodaysDailyChallenge();
    });
}

DailyChallengeController& DailyChallengeController::Instance() {
    if (instance == nullptr) instance = new DailyChallengeController;
    return *instance;
}

void DailyChallengeController::NotificationInfo::Describe(engine::Fields& f) {
    f("notificationEnabled", notificationEnabled)("notifications", notifications);
}

// ---------------------------------------------------------------- the current day

void DailyChallengeController::Init(const std::string& dailyChallengeStr,
                                    std::shared_ptr<IDailyChallengeCallbacks> host, bool clearCompletedSavedFile) {
    // The host and the notification settings must be in place before the check below, which may
    // call the one and use the other.
    callbacks = std::move(host);
    LoadRecord();
    // The clean-up runs once: the pref is set afterwards and blocks it at later starts.
    if (clearCompletedSavedFile && !NbPrefs::HasKey(KEY_CLEAR_DC_SAVED_FILE)) {
        userInfo->CleanUpOldSavedFiles();
        Save();
        NbPrefs::SetInt(KEY_CLEAR_DC_SAVED_FILE, 1);
    }
    if (!dailyChallengeStr.empty()) notificationInfo = engine::FromJson<NotificationInfo>(dailyChallengeStr);

    CheckForTodaysDailyChallenge();
    // The streak ends when the last win lies WIN_STREAK_DAYS or more local days back. This uses
    // the timestamp that a new day doesn't reset. Clearing the time of the last increase lets the
    // next win count at once.
    if (AfterDays({userInfo->lastCompletedDailyChallengeTicks_NoReset}, NbGameManager::GetUtcNow(), WIN_STREAK_DAYS)) {
        userInfo->dailyChallengeWinStreak = 0;
        userInfo->lastIncreasedWinStreakTicks = 0;
    }
}

// A missing record is replaced by a new one that needs no porting. An older record is ported only
// if it holds progress in the old structure. Both cases are saved; a record that needs neither is
// left as loaded.
void DailyChallengeController::LoadRecord() {
    userInfo = DailyChallengeSaveInfoHandler::Load();
    if (!userInfo) userInfo = DailyChallengeUserInfo{.isPortedToNewStructure = true};
    else if (!userInfo->isPortedToNewStructure && !GetSavedChallenges().empty()) userInfo->PortToNewDCSaveStructure();
    else return;
    Save();
}

void DailyChallengeController::Save() const { DailyChallengeSaveInfoHandler::Save(*userInfo); }

bool DailyChallengeController::CheckInit() const {
    if (!userInfo) engine::Log::Info("Daily challenge is not init.");
    return userInfo.has_value();
}

// Decides between resuming the day already shown and starting a new one. It also returns the
// current date to today, dropping a day chosen on the calendar.
void DailyChallengeController::CheckForTodaysDailyChallenge() {
    if (!userInfo) return;
    const DateTime now = NbGameManager::GetUtcNow();
    currentDailyChallengeDate = todaysDate = ChallengeDate::Today();
    CalendarGameDate::Clear(); // otherwise, winning today would mark the day that was chosen before

    const DateTime lastShown{userInfo->lastShownDailyChallengeTicks};
    // Zero means that no challenge has been shown yet, so progress in the record belongs to no
    // shown day and is dropped.
    if (lastShown.ticks == 0) {
        userInfo->savedDailyChallengesWithMeta.clear();
    } else {
        if (UsesSystemTime()) currentDailyChallengeDate = ChallengeDate::Of(now);
        // Also true if the clock was turned back: last shown on 5 May, both 5 May and 4 May
        // resume, while 6 May starts a new day.
        if (currentDailyChallengeDate <= ChallengeDate::Of(lastShown.ToLocal())) {
            const std::string progress = GetTodaysChallenge();
            // Nothing is shown again if a challenge has been completed since the last new day
            // began. The first argument is true when there is no progress to resume.
            if (callbacks && userInfo->lastCompletedDailyChallengeTicks == 0)
                callbacks->ShowDailyChallenge(progress.empty(), progress);
            return;
        }
        // A new day begins without a win, so that later checks on the same day offer the challenge
        // again until one is completed.
        userInfo->lastCompletedDailyChallengeTicks = 0;
    }
    // Stored before the host is called, so that another check on the same day takes the resuming
    // path above.
    userInfo->lastShownDailyChallengeTicks = now.ticks;
    Save();
    if (callbacks) callbacks->ShowDailyChallenge(true, "");
    ScheduleNotificationForNextDay();
}

void DailyChallengeController::OnNewDateSelected(ChallengeDate date) {
    // Checked before anything changes, so an impossible date such as 30 February throws and leaves
    // the current selection as it was.
    if (!date.IsPossible())
        throw std::out_of_range(fmt::format("Invalid date: {}-{}-{}", date.year, date.month, date.day));
    currentDailyChallengeDate = date;
    // The calendar's date must change along with the current one, because a win takes its medal
    // day from there.
    CalendarGameDate::Set(date);
    OnDateSelected(date);
    if (callbacks) callbacks->ShowDailyChallenge(false, GetTodaysChallenge());
}

std::string DailyChallengeController::GetDailyChallengeDateString(bool withStreak, const std::string& streakText,
                                                                  bool useLocalization) const {
    // Three letters of the English name serve as the text tag or as the abbreviation itself.
    // Without localization, 5 September gives "Sep. 5", and 5 May gives "May 5" because that name
    // isn't shortened. With a streak of 3 and the text "Streak", the first becomes "Sep. 5 /
    // Streak 3".
    std::string month = currentDailyChallengeDate.MonthName().substr(0, 3);
    if (useLocalization) month = LocText(month).Get() + ".";
    else if (month != "May") month += ".";
    const std::string date = fmt::format("{} {}", month, currentDailyChallengeDate.day);
    return withStreak ? fmt::format("{} / {} {}", date, streakText, GetDailyChallengeWinStreak()) : date;
}

// Dates exactly `days` apart satisfy both this and AfterDays, so the two aren't opposites. A
// newDate before oldDate also counts as within.
bool DailyChallengeController::WithinDays(DateTime oldDate, DateTime newDate, int days) {
    return LocalDayNumber(newDate) <= LocalDayNumber(oldDate) + days;
}

bool DailyChallengeController::AfterDays(DateTime oldDate, DateTime newDate, int days) {
    return LocalDayNumber(newDate) >= LocalDayNumber(oldDate) + days;
}

void DailyChallengeController::ScheduleNotificationForNextDay() {
    const std::vector<std::string>& messages = notificationInfo.notifications;
    if (!notificationInfo.notificationEnabled || messages.empty()) return;
    if (!NotificationsManager::Available())
        return engine::Log::Warning("[DailyChallenge] Skipping daily challenge notification scheduling because "
                                    "notifications are not initialized yet.");
    // Runs the whole method again once notifications are ready, so the times and the message are
    // worked out at that point.
    if (!NotificationsManager::Instance()->isInitialized())
        return NotificationSetup::OnReady([this] { ScheduleNotificationForNextDay(); });

    // The date here only serves to convert the hour: an average of 17 in UTC becomes 19 at UTC+2,
    // and the notification is set for 19:00 local time tomorrow.
    const DateTime usualStart = ChallengeDate::Of(NbGameManager::GetUtcNow())
                                    .Midnight()
                                    .AddHours(StartupTracking::GetAverageStartupHour()); // an hour in UTC
    const DateTime local = ChallengeDate::Today().Midnight().AddDays(1).AddHours(usualStart.ToLocal().Hour());
    const std::string& message = messages[NbRandom::Next(static_cast<int>(messages.size()))];
    // Cancels the earlier notification of this type first, so that repeated scheduling doesn't
    // pile them up.
    NotificationsManager::CancelNotification(DAILY_CHALLENGE_NOTIFICATION_TYPE);
    NotificationsManager::ScheduleNotification(LocalToUtc(local),
                                               {.type = DAILY_CHALLENGE_NOTIFICATION_TYPE, .body = message});
    engine::Log::Info("Scheduled daily challenge notification for {}", local.ToText());
}

// ---------------------------------------------------------------- progress

std::string DailyChallengeController::GetSavedChallenge(const std::string& date) const {
    // Before Init this returns an empty string, the same as for a date without progress.
    return userInfo ? userInfo->GetValue(date).progress : std::string();
}

// Returns a copy of the progress in the old structure, or an empty one if there is no record or no
// such data. LoadRecord uses it to decide whether to port.
DailyChallengeUserInfo::OldProgress DailyChallengeController::GetSavedChallenges() const {
    return userInfo && userInfo->savedDailyChallenges ? *userInfo->savedDailyChallenges
                                                      : DailyChallengeUserInfo::OldProgress();
}

void DailyChallengeController::SaveCurrentDailyChallengeProgress(const std::string& currentDailyChallengeProgressJson,
                                                                 bool removeOldestProgress) {
    // Empty progress is ignored, so it can't replace what is stored; removing progress is left to
    // ClearCurrentDailyChallengeProgress.
    if (currentDailyChallengeProgressJson.empty() || !CheckInit()) return;
    userInfo->AddOrUpdate(GetCurrentDailyChallengeKey(), currentDailyChallengeDate.FormatAsMappingKey(),
                          currentDailyChallengeProgressJson, removeOldestProgress);
    Save();
    // The host hears of the progress only after it has been passed to Save.
    if (callbacks) callbacks->DailyChallengeProgressUpdated(currentDailyChallengeProgressJson);
}

void DailyChallengeController::ClearCurrentDailyChallengeProgress() {
    if (!userInfo) return engine::Log::Info("[DC] Cannot clear progress - not initialized");
    const std::string key = GetCurrentDailyChallengeKey();
    if (!userInfo->ContainsDate(key)) return;
    userInfo->Remove(key);
    Save();
    engine::Log::Info("[DC] Cleared progress for date: {}", key);
}

// ---------------------------------------------------------------- winning

/// Changes the record and the medal in the same frame, so that they are saved together.
void DailyChallengeController::OnDailyChallengeCompleted(bool deleteSavedFile, bool sendDefaultEvents) {
    if (!CheckInit()) return;
    const ChallengeDate date = currentDailyChallengeDate;
    // The medal is the proof of an earlier win. Stopping here keeps a repeated completion from
    // raising the total, the streak or the analytics count.
    if (const int medal = CalendarIOManager::GetDayMedal(date); medal >= 1)
        return engine::Log::Info("[DC] Date {}/{}/{} already completed (medal={}). Skipping duplicate completion.",
                                 date.day, date.month, date.year, medal);

    const DateTime now = NbGameManager::GetUtcNow();
    // Both get the same time but live differently: the first returns to 0 on a new day, the second
    // stays so that Init can tell when the streak has lapsed.
    userInfo->lastCompletedDailyChallengeTicks = userInfo->lastCompletedDailyChallengeTicks_NoReset = now.ticks;
    UpdateWinStreak(now);
    userInfo->gamesCompletedTotal = SaturatingSum(userInfo->gamesCompletedTotal, 1);
    if (deleteSavedFile) {
        userInfo->Remove(GetCurrentDailyChallengeKey());
        engine::Log::Info("[DC] removed entry as DC is completed : False");
    }
    Save();

    // The calendar falls back to the current date if no day is chosen. Winning 5 May sets index 4,
    // and saving the whole month also stores zeros for its other days.
    const ChallengeDate won = CalendarGameDate::Get();
    CalendarIOManager::MonthRanking ranking = CalendarIOManager::LoadMonthRanking(won);
    if (ranking.at(won.day - 1) == 0) {
        ranking.at(won.day - 1) = 1;
        CalendarIOManager::SaveMonthRanking(won, ranking);
    }
    if (sendDefaultEvents) Report::ChallengeCompleted(userInfo->gamesCompletedTotal);
}

/// Adds to the streak at most once a day, however many old days are completed.
void DailyChallengeController::UpdateWinStreak(DateTime now) {
    // A time of 0 lies far in the past, so the first win counts. After a win on Monday, another on
    // Monday adds nothing, but one on Tuesday does.
    if (!AfterDays({userInfo->lastIncreasedWinStreakTicks}, now, 1)) return;
    userInfo->dailyChallengeWinStreak = SaturatingSum(userInfo->dailyChallengeWinStreak, 1);
    userInfo->lastIncreasedWinStreakTicks = now.ticks;
}

int DailyChallengeController::GetCompletedDays(ChallengeDate month) {
    const CalendarIOManager::MonthRanking ranking = CalendarIOManager::LoadMonthRanking(month);
    return static_cast<int>(std::ranges::count_if(ranking, [](int medal) { return medal != 0; }));
}

// ---------------------------------------------------------------- the calendar's buttons

void DailyChallengeController::Forward(void (IDailyChallengeCallbacks::*click)(), const char* name) {
    if (const auto host = callbacks) ((*host).*click)(); // a copy, because the host may call Init
    else engine::Log::Error("Daily Challenge Controller Callbacks not initialized in {}!", name);
}

void DailyChallengeController::OnPlayClicked() {
    Forward(&IDailyChallengeCallbacks::OnPlayClicked, "OnPlayClicked");
    // The record is checked after the host has run, because the host may have called Init or
    // chosen another date in the meantime.
    if (userInfo) userInfo->UpdateTime(GetCurrentDailyChallengeKey());
}

void DailyChallengeController::OnCheckClicked() {
    Forward(&IDailyChallengeCallbacks::OnCheckClicked, "OnCheckClicked");
}
void DailyChallengeController::OnCloseClicked() {
    Forward(&IDailyChallengeCallbacks::OnCloseClicked, "OnCloseClicked");
}

// ---------------------------------------------------------------- for testers

bool DailyChallengeController::UsesSystemTime() {
    // Off unless testers are enabled and the pref exists and is true. It makes the daily check
    // take its date from UTC instead of local time.
    return testers::enabled && NbPrefs::HasKey(KEY_USE_SYSTEM_TIME) && NbPrefs::GetBool(KEY_USE_SYSTEM_TIME);
}

std::int64_t DailyChallengeController::GetLastShownDailyChallengeTicks() const {
    return testers::enabled && userInfo ? userInfo->lastShownDailyChallengeTicks : 0;
}

void DailyChallengeController::UpdateLastShownDailyChallengeTicks(std::int64_t ticks) {
    if (!testers::enabled || !CheckInit()) return;
    // An older day makes the next check start a new day, and 0 makes it act as if no challenge had
    // been shown, which also drops saved progress.
    userInfo->lastShownDailyChallengeTicks = ticks;
    Save();
}

void DailyChallengeController::UpdateDailyChallengeWinStreak(int streak) {
    if (!testers::enabled || !CheckInit()) return;
    userInfo->dailyChallengeWinStreak = streak;
    Save();
}
