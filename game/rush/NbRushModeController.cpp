/*
 * Drives the rush cycle from start times and flags in `RushModePrefs`, so that it carries on after
 * a restart. `InitRushModeState` must first load a configuration, since the phase getters report
 * nothing as running until `Ready()` is true. About once a second, `OnUpdate` calls `Tick`, which
 * lets the `CheckTo...` methods switch phases, moves the rivals and raises the countdown event of
 * the current phase. No countdown is stored: the getters work out the remaining time from the
 * start moment, the clock and `PausedSeconds`.
 */
#include "game/rush/NbRushModeController.h"

#include "engine/core/Json.h"
#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/Calendar.h"
#include "game/core/utilities/Saturating.h"
#include "game/notifications/NotificationSetup.h"
#include "game/notifications/NotificationsManager.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/rush/RushLog.h"
#include "game/rush/RushModePrefs.h"
#include "game/rush/RushSettings.h"

#include <cmath>

namespace stored = RushModePrefs;
using LogKind = engine::Log::Kind;

namespace {

const engine::Registered<NbRushModeController> registeredNbRushModeController;

LeaderboardBotHandler& Rivals() { return LeaderboardBotHandler::Instance(); }

// May write despite the const reference: a moment that had to be corrected is stored again, so
// later calls start from the corrected value. Even the const time getters can therefore change the
// stored state.
double SecondsSince(const stored::Moment& moment) {
    engine::DateTime last = moment.Get();
    if (Calendar::CorrectIfAhead(last.ticks)) moment = last;
    return NbGameManager::GetUtcNow().SecondsSince(last);
}

} // namespace

// ---------------------------------------------------------------- initialisation

void NbRushModeController::OnCreate() {
    StrictSingleton::OnCreate();
    if (!IsEnabled()) return; // another controller exists already
    // Runs again whenever the saved progress is replaced, because the configuration and the rivals
    // in memory would otherwise belong to the old progress.
    const auto begin = [this] {
        InitRushModeState();
        CheckRushModeStatus();
    };
    SavedProgress::OnReplaced.Subscribe(this, begin);
    begin();
}

void NbRushModeController::InitRushModeState() {
    // Reads the stored flag directly. `HasRushModeStarted()` also requires `Ready()`, which is
    // still false before the first configuration is loaded.
    if (stored::HasRushModeStarted && !stored::CurrentRushConfig.Get().empty()) LoadRunningRush();
    else LoadNewConfig();
    if (Ready()) RushLog::Info("Bot goal set to {}", stored::BotGoalScore.Get());
    OnRushModeEnabled(RushEnabled());
}

void NbRushModeController::LoadNewConfig() {
    const std::string& text = RushSettings::rushModeConfig;
    RushLog::Info("Load new rush config from remote {}", text);
    try {
        currentRushGame = RushModeConfig::Parse(text);
        rushModeRestarted = true;
        stored::CurrentRushConfig = text;
        // Set before the rivals are loaded, so that a failure there still leaves the mode ready.
        // `StartRushMode` creates its own rivals and doesn't need the stored ones.
        rushEnabled = currentRushGame->enabled;
        if (!rushEnabled) return RushLog::Info("disabled, reason DISABLED_BY_CONFIG");
        Rivals().Init(true); // throws until the first rush has created the rivals
        Rivals().SetGoalScore(currentRushGame->scoreGoal);
    } catch (const std::exception& failure) {
        RushLog::Write(LogKind::Warning, "Error in init: {}", failure.what());
        RushLog::Info("disabled, reason NOT_INIT");
    }
}

/// A running rush keeps the rules that it began with, even if the mode has been switched off in the meantime.
void NbRushModeController::LoadRunningRush() {
    const std::string text = stored::CurrentRushConfig.Get();
    RushLog::Info("Load previous rush config {}", text);
    rushModeRestarted = false;
    try {
        currentRushGame = RushModeConfig::Parse(text);
        // Ignores the `enabled` value of the stored configuration. It comes before the rivals, so
        // that the rush still counts down and ends if they can't be loaded.
        rushEnabled = true;
        Rivals().Init(true);
    } catch (const std::exception& failure) {
        RushLog::Info("init failed, {}", failure.what());
    }
    if (!currentRushGame) LoadNewConfig(); // otherwise this rush would never end
}

// Catches up with the time that passed while the game was closed: a rush or window that has run
// out is ended at once, and one that is still running is announced to the listeners.
void NbRushModeController::CheckRushModeStatus() {
    if (!Ready()) return RushLog::Write(LogKind::Warning, "init error, can't CheckRushModeStatus");
    if (HasRushModeStarted()) {
        if (RushModeTimeLeft() <= 0) return CheckToStopRushMode();
        stored::HasTimeWindowCountdownStarted = false;
        OnRushModeStarted();
    } else if (HasRushModeWindowCountdownStarted()) {
        if (RushWindowTimeLeft() > 0) return OnRushWindowCountdownStarted();
        // Unlike `CheckToStopTimeWindow`, this doesn't load the configuration again, because
        // `InitRushModeState` has just done so.
        stored::HasTimeWindowCountdownStarted = false;
        NbPrefs::DeleteKey(stored::CurrentRushConfig.key);
        OnRushWindowCountdownEnds();
    }
}

// ---------------------------------------------------------------- the cycle

void NbRushModeController::OnUpdate() {
    if (!Ready()) return;
    timePassed += engine::Time::UnscaledDelta(); // real time: a host may also stop game time during a pause
    if (timePassed <= 1) return;
    // Drops the excess instead of carrying it over: a frame of 3.4 seconds causes one `Tick`, not
    // three.
    timePassed = 0;
    if (CheckLevel()) Tick();
}

// Call this only if `Ready()` is true, because the log line needs `currentRushGame`.
bool NbRushModeController::CheckLevel() const {
    if (RushEnabled()) return true;
    RushLog::Info("current level {}, not reaching {}", stored::CurrentGameLevel.Get(), currentRushGame->StartingLevel);
    return false;
}

void NbRushModeController::Tick() {
    // A pause only counts its seconds. No phase starts or ends and the rivals stand still until
    // `ResumeRushGame` is called.
    if (isRushGamePaused) {
        stored::PausedSeconds = SaturatingSum(stored::PausedSeconds, 1);
        return RushLog::Info("paused for {} secs", stored::PausedSeconds.Get());
    }
    // Comes before the countdown events, so that a window that opens here already reports its
    // remaining time in the same tick.
    if (HasRushModeWindowCountdownStarted()) CheckToStopTimeWindow();
    else CheckToStartTimeWindowCountdown();

    if (HasRushModeStarted()) {
        CheckToStopRushMode();
        // If the rush has just ended, this is -1. `UpdateBot` then does nothing, since the stored
        // flag is off, and no remaining time is reported.
        const double left = RushModeTimeLeft();
        Rivals().UpdateBot(static_cast<int>(std::min(left, 1e9)));
        if (left > 0) OnRushModeRemainingTimeUpdated(left);
        RushLog::Info("rush game time left: {} secs  ", left);
    } else if (HasRushModeWindowCountdownStarted()) {
        const double left = RushWindowTimeLeft();
        if (left >= 0) OnRushModeWindowTimeUpdated(left);
        RushLog::Info("rush window time left: {:.0f}", left);
    } else if (const double left = RushModeCooldown(); left >= 0) {
        OnRushCooldownTimeUpdated(left);
        const auto whole = static_cast<std::int64_t>(left);
        // For example, 3725 seconds are shown as 1:02:05.
        RushLog::Info("time to next available game: {}:{:02}:{:02}", whole / 3600, whole / 60 % 60, whole % 60);
    }
}

void NbRushModeController::CheckToStartTimeWindowCountdown() {
    if (HasRushModeStarted()) return;
    if (stored::PausedSeconds > 1) RushLog::Info("Adding paused sec! {}", stored::PausedSeconds.Get());
    if (RushModeCooldown() > 0) return;

    const engine::DateTime due = stored::TimeWindowCountdownStartTime.Get().AddSeconds(currentRushGame->rushCooldown);
    const engine::DateTime now = NbGameManager::GetUtcNow();
    // Both the end of this window and the next cooldown are measured from this moment. It must be
    // stored before the reminder is set up, because `ScheduleNotification` calculates its time
    // from it.
    stored::TimeWindowCountdownStartTime = now;
    RemindOnceNotificationsAreReady();
    RushLog::Info("Previous Rush game is {}", now.ToLocal().ToText());
    RushLog::Info("Next rush game is {}", due.ToLocal().ToText());
    stored::HasTimeWindowCountdownStarted = true;
    RushLog::Info("window Countdown started!");
    OnRushWindowCountdownStarted();
}

void NbRushModeController::CheckToStopTimeWindow() {
    if (HasRushModeStarted()) {
        stored::HasTimeWindowCountdownStarted = false;
        return RushLog::Info("time window count down ends. there is an ongoing rush game");
    }
    if (RushWindowTimeLeft() > 0) return;
    RushLog::Info("time window stopped");
    stored::HasTimeWindowCountdownStarted = false;
    NbPrefs::DeleteKey(stored::CurrentRushConfig.key);
    // Pauses up to this point no longer count, so they don't lengthen the rest of the cooldown.
    stored::PausedSeconds = 0;
    // As no rush is running, this reads the remote configuration again. It must happen before the
    // event, so that listeners already see the new rules.
    InitRushModeState();
    stored::NotificationScheduled = false;
    OnRushWindowCountdownEnds();
}

void NbRushModeController::StartRushMode() {
    if (!Ready()) return RushLog::Info("not enabled by remote config");
    if (!CheckLevel()) return;
    if (HasRushModeStarted()) return RushLog::Info("already started at {}", stored::RushModeStartTime.Get().ToText());

    stored::HasRushModeStarted = true;
    stored::HasTimeWindowCountdownStarted = false;
    stored::NotificationScheduled = false;
    stored::RushModeStartTime = NbGameManager::GetUtcNow();
    // Stored again, because the end of a rush clears it.
    stored::CurrentRushConfig = engine::ToJson(*currentRushGame);
    stored::RushGameScore = 0;
    stored::RushGameCount = 0;
    // -1 means that there is no result yet. The reward is also reset, so `GetFinalReward` returns
    // an empty one until this rush ends.
    stored::PlayerFinalRank = -1;
    stored::PlayerReward = engine::ToJson(Reward());
    stored::PausedSeconds = 0;
    rushModeRestarted = false;
    RushLog::Info("started at {}", stored::RushModeStartTime.Get().ToText());

    // Creates new rivals with a score of 0. Their goals are also 0 until the next line sets them.
    Rivals().Init(false);
    Rivals().SetGoalScore(currentRushGame->scoreGoal);
    // Clears a pause left from before the rush, which would otherwise keep `Tick` from running it.
    ResumeRushGame();
    OnRushModeStarted();
}

// Call this only during a rush. Without one, `RushModeTimeLeft` returns -1, and the last result
// would be overwritten.
void NbRushModeController::CheckToStopRushMode() {
    if (RushModeTimeLeft() > 0) return;
    const int rank = GetPlayerRank();
    stored::HasRushModeStarted = false;
    stored::HasTimeWindowCountdownStarted = false;
    stored::NotificationScheduled = false;
    stored::PlayerFinalRank = rank;
    stored::PlayerReward = engine::ToJson(currentRushGame->RewardFor(rank));
    // The pauses have already extended the rush and mustn't extend the cooldown as well.
    stored::PausedSeconds = 0;
    // Clears only the stored copy. `currentRushGame` stays in memory, because the cooldown and the
    // next window still need its times.
    stored::CurrentRushConfig = std::string();

    PlayerStat report;
    report.type = "rush_mode_history";
    report.gameMode = "rush_mode";
    // The rank counts from 0, but the report from 1: a winner with 120 points gives "120_1".
    report.gameMode2 = fmt::format("{}_{}", LatestRushScore(), rank + 1);
    report.score = currentRushGame->durationSeconds;
    OnRushModeEnds(report);
    report.SendEvent(StatConsts::joinGroup);
    RushLog::Info("rush mode ends!");
}

// ---------------------------------------------------------------- the state

bool NbRushModeController::RushEnabled() const {
    return Ready() && stored::CurrentGameLevel >= currentRushGame->StartingLevel;
}

bool NbRushModeController::HasRushModeStarted() const { return Ready() && stored::HasRushModeStarted; }

bool NbRushModeController::HasRushModeWindowCountdownStarted() const {
    return Ready() && stored::HasTimeWindowCountdownStarted;
}

double NbRushModeController::RushModeTimeLeft() const {
    if (!HasRushModeStarted()) return -1;
    // With a duration of 600, a start 250.4 seconds ago and 30 paused seconds, this gives 380.
    // Less than half a second rounds to 0, which ends the rush.
    return std::nearbyint(currentRushGame->durationSeconds - SecondsSince(stored::RushModeStartTime) +
                          stored::PausedSeconds.Get());
}

double NbRushModeController::RushModeCooldown() const {
    if (!Ready() || HasRushModeWindowCountdownStarted()) return 0;
    // Counts from the opening of the last window, so the window and any rush are part of the
    // cooldown. With 3600 seconds, a window that opened at 10:00 is followed by the next at 11:00,
    // or later after pauses. The result is negative once the cooldown is overdue.
    return currentRushGame->rushCooldown - SecondsSince(stored::TimeWindowCountdownStartTime) +
           stored::PausedSeconds.Get();
}

double NbRushModeController::RushWindowTimeLeft() const {
    if (!HasRushModeWindowCountdownStarted()) return 0;
    return currentRushGame->timeWindowSeconds - SecondsSince(stored::TimeWindowCountdownStartTime);
}

bool NbRushModeController::ShouldShowInterstitialOnWin() const {
    // Only a running rush can suppress the ad. At all other times the answer is true.
    const bool shows = !HasRushModeStarted() || currentRushGame->enableInterstitial;
    RushLog::Info("Show interstitial on rush game win? {}", shows);
    return shows;
}

bool NbRushModeController::ShouldShowRushButtonDuringCooldown() const {
    return Ready() && (HasRushModeStarted() || HasRushModeWindowCountdownStarted() ||
                       RushSettings::ShowRushBtnDuringCooldown != 0);
}

// ---------------------------------------------------------------- calls from the host

void NbRushModeController::SetCurrentLevel(int level) { stored::CurrentGameLevel = level; }

void NbRushModeController::OnRushScored(int scoreGranted) {
    if (!Ready()) return RushLog::Info("not ready for rush game");
    // The flag stays on until a `Tick` notices that the time is up, so points scored just before
    // that still count.
    if (!HasRushModeStarted()) return RushLog::Info("rush game not started or has ended, not granting rewards");
    stored::RushGameScore = SaturatingSum(LatestRushScore(), scoreGranted);
    RushLog::Info("current score is {}", LatestRushScore());
}

void NbRushModeController::PauseRushGame() {
    // Kept only in memory, whereas the counted seconds are stored. After a restart the timer runs
    // again, but the earlier pause still counts.
    isRushGamePaused = true;
    RushLog::Info("Pause timer!");
}

void NbRushModeController::ResumeRushGame() {
    isRushGamePaused = false;
    RushLog::Info("Start/Resume timer!");
}

// ---------------------------------------------------------------- ranks and rewards

int NbRushModeController::LatestRushScore() const { return stored::RushGameScore; }
// Sorts the shared list of rivals on each call, although the method is const.
int NbRushModeController::GetPlayerRank() const { return Rivals().FindPlayerRank(LatestRushScore()); }
int NbRushModeController::GetPlayerFinalRank() const { return stored::PlayerFinalRank; }

LeaderboardBotHandler::Field NbRushModeController::GetLeaderBoardData(const std::string& playername) const {
    // `botRank` stays 0 in the player's entry, so read the rank from the position in the list.
    // Look for `isPlayer` to find the entry, which is missing if the player beats no rival.
    return Rivals().GetAllLeaderboardList(
        {.botname = playername, .botScore = static_cast<float>(LatestRushScore()), .isPlayer = true});
}

RushModeConfig::Reward NbRushModeController::GetPlayerReward() const {
    return currentRushGame ? currentRushGame->RewardFor(GetPlayerRank()) : Reward();
}

std::vector<RushModeConfig::Reward> NbRushModeController::GetRewards() const {
    if (Ready()) return currentRushGame->RankedRewards;
    RushLog::Info("rush mode isn't enabled");
    return {};
}

RushModeConfig::Reward NbRushModeController::GetDefaultReward() const {
    return currentRushGame ? currentRushGame->ParticipationRewards : Reward();
}

RushModeConfig::Reward NbRushModeController::GetFinalReward() const {
    const std::string text = stored::PlayerReward.Get();
    try {
        // Empty or unreadable text leads to an empty reward instead of an exception.
        if (!text.empty()) return engine::FromJson<Reward>(text);
    } catch (const std::exception& failure) {
        RushLog::Write(LogKind::Error, "can't parsing rewards {}", failure.what());
    }
    return {};
}

// ---------------------------------------------------------------- reminders

/// If a rush window opens while the game is starting, schedules a reminder for the next one. At all other times, the
/// host decides whether to call `ScheduleNotification`.
void NbRushModeController::RemindOnceNotificationsAreReady() {
    if (!NotificationsManager::Available())
        return RushLog::Info(
            "Skipping Rush notification init callback registration because notifications are not initialized yet.");
    if (NotificationsManager::Instance()->isInitialized()) return;
    // The callback may run after the controller is gone, so it holds a reference that it can test
    // instead of a bare `this`.
    NotificationSetup::OnReady([self = engine::Ref<NbRushModeController>(this)] {
        if (self) self->ScheduleNotification();
    });
}

void NbRushModeController::ScheduleNotification() const {
    if (!Ready()) return;
    // Leaves out paused seconds, which can delay the window beyond the reminder.
    ScheduleNotification(stored::TimeWindowCountdownStartTime.Get().AddSeconds(currentRushGame->rushCooldown));
}

void NbRushModeController::ScheduleNotification(engine::DateTime time) {
    if (!NotificationsManager::Available())
        return RushLog::Info("Skipping Rush notification scheduling because notifications are not initialized yet.");
    NotificationsManager::ScheduleNotification(time, {.type = "Rush Mode", .body = "notifRushMode"});
    RushLog::Info("now {}, reminder at {}", NbGameManager::GetUtcNow().ToLocal().ToText(), time.ToLocal().ToText());
}
