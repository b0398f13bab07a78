/*
 * Compares the game's counters with the highest progress that the account is known to have, and
 * reports what has risen. Loading fills this cache and then starts a check, a routine that goes
 * through the achievements one by one. A confirmed report raises the cache, so the same value
 * isn't sent again. Calls during a check and failed reports ask for another round through a shared
 * flag.
 */
#include "game/achievements/AchievementManager.h"

#include "game/achievements/AchievementReports.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "services/gameservices/Achievements.h"
#include "services/gameservices/GameServices.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Log = engine::Log;

static services::Achievements& Account() { return services::Achievements::Instance(); }

double AchievementManager::Cached(const NbAchievement& achievement) {
    const auto found = AchievementProgress.find(achievement.ID);
    return found != AchievementProgress.end() ? found->second : 0;
}

void AchievementManager::Cache(const NbAchievement& achievement, double progress) {
    // Never lowers the value: 40 after 70 leaves 70.
    AchievementProgress[achievement.ID] = std::max(Cached(achievement), progress);
}

void AchievementManager::IncPref(const std::string& key) { NbPrefs::SetInt(key, NbPrefs::GetInt(key) + 1); }

// ---------------------------------------------------------------- the account

void AchievementManager::InitAchievements(std::function<void(bool)> done) {
    // Set before the answer arrives, so AuthAttempted() is already true while the sign-in is
    // running.
    authCalled = true;
    services::GameServices::Instance().SignIn([done = std::move(done)](const auto& player) {
        // An empty player means failure. A later success clears the flag again.
        failedAuthThisSession = !player;
        done(!failedAuthThisSession);
    });
}

void AchievementManager::OnAchievementButtonPressed() {
    if (Account().IsSignedIn()) {
        Log::Info("User authenticated, showing achievements");
        return Account().ShowScreen();
    }
    // After a failed sign-in the button doesn't try again, but asks the player to sign in.
    if (failedAuthThisSession) {
        Log::Info("We already failed auth this session, showing error dialog");
        return onSignInNeeded();
    }
    Log::Info("User did not attempt an authentication this session, authenticating");
    InitAchievements([](bool isSignedIn) {
        if (isSignedIn) {
            Log::Info("User successfully authenticated via button press, showing achievements");
            return Account().ShowScreen();
        }
        Log::Info("User failed to authenticate via button press, showing error dialog");
        onSignInNeeded();
    });
}

void AchievementManager::LoadAchievementStatus() {
    Account().Load([](const services::Answer<services::Achievements::Progress>& known) {
        // An answer without a value counts as empty progress, and the check below still follows.
        for (const auto& [id, percent] : known.value.value_or(services::Achievements::Progress())) {
            const auto achievement = std::ranges::find(Achievements, id, &NbAchievement::ID);
            if (achievement == Achievements.end()) {
                Log::Error("Achievement with ID {} from LoadAchievements is not present in "
                           "NbGameManager.Instance.Achievements.",
                           id);
                continue;
            }
            Cache(*achievement, percent);
            // Also raised for achievements that were completed in earlier sessions, which is one
            // reason why onAward repeats.
            if (percent >= 100) onAward(*achievement);
        }
        CheckAchievementUnlock();
    });
}

// ---------------------------------------------------------------- the check

void AchievementManager::CheckAchievementUnlock() {
    if (!Account().IsSignedIn()) return;
    // Only one routine runs at a time. A second call just requests another round.
    if (IsCheckingAchievements()) shouldCheckAgain = true;
    else checking = NbGameManager::Instance()->StartRoutine(CheckAll());
}

engine::Routine AchievementManager::CheckAll() {
    do {
        // Cleared before the round, so that a request made during it isn't lost.
        shouldCheckAgain = false;
        // A copy, because the public list may be replaced while the routine is suspended.
        std::vector<NbAchievement> closestFirst = Achievements;
        std::ranges::stable_sort(closestFirst, {}, [](const NbAchievement& each) {
            // Sorts by the distance to 100: a cached 90 gives 10 and comes before 80, which gives
            // 20. Values above 100 go last, and ties keep the order of the list.
            return Cached(each) > 100 ? std::numeric_limits<double>::max() : 100 - Cached(each);
        });
        // Waits only if Check asks for it, so achievements without news cost no time.
        for (const NbAchievement& achievement : closestFirst)
            if (Check(achievement)) co_await engine::RealSeconds(1);
    } while (shouldCheckAgain && Account().IsSignedIn());
}

bool AchievementManager::Check(const NbAchievement& achievement) {
    try {
        const int progress = achievement.GetProgress();
        // Comes before the return below, so a complete achievement is awarded in each round, even
        // if the account already knows it.
        if (progress > 99) onAward(achievement);
        // Nothing is sent for progress below 1 percent, or if the cache already holds the value.
        if (progress < 1 || progress - Cached(achievement) < 0.01) return false;
        Log::Info("Achievements - Achievement setting {} progress to {}", achievement.CanonicalName, progress);
        // The answer may arrive after this call has returned, so the lambda keeps its own copy of
        // the achievement.
        Account().Report(achievement.ID, progress, [achievement, progress](const auto& answer) {
            if (answer) OnReported(achievement, progress);
            else shouldCheckAgain = true;
        });
    } catch (const std::exception& error) {
        Log::Warning("Achievements - Exception while checking achievement unlock {}: {}", achievement.CanonicalName,
                     error.what());
    }
    // Reached after an exception too, so failures are followed by the same pause as reports.
    return true;
}

void AchievementManager::OnReported(const NbAchievement& achievement, int progress) {
    // Must be computed before Cache raises the value. From 80 to 100 is newly complete, from 100
    // to 120 isn't.
    const bool isNewlyComplete = Cached(achievement) < 100 && progress > 99;
    Cache(achievement, progress);
    if (!isNewlyComplete) return;
    if (AchievementTrackingDelegate) return AchievementTrackingDelegate(achievement);
    Log::Info("Achievement Tracking Delegate is null, using default event.");
    Report::AchievementCompleted(achievement, progress);
}
