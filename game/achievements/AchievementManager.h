#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "game/achievements/NbAchievement.h"

#include <map>
#include <vector>

/// Reports the game's achievements to the player's games account. So far, only testers can add achievements.
class AchievementManager {
public:
    inline static std::vector<NbAchievement> Achievements;

    /// Raised whenever an achievement is found to be complete, even repeatedly. Subscribers that reward it must
    /// remember what they have paid.
    inline static engine::Event<const NbAchievement&> onAward;
    /// Called when the account confirms that an achievement is newly complete. If unset, an analytics event is sent.
    inline static std::function<void(const NbAchievement&)> AchievementTrackingDelegate;
    /// Raised when the player wants to see their achievements, but must sign in first.
    inline static engine::Event<> onSignInNeeded;

    /// Signs in without asking the player.
    static void InitAchievements(std::function<void(bool isSignedIn)> done);
    static bool AuthAttempted() { return authCalled; }
    /// Fetches the progress that the account knows, and then checks the achievements.
    static void LoadAchievementStatus();
    /// Reports progress that has risen, one achievement per second. If called during a check, another check follows.
    static void CheckAchievementUnlock();
    static bool IsCheckingAchievements() { return checking.IsRunning(); }
    static void OnAchievementButtonPressed();

    /// Increments a counter that is stored in the prefs.
    static void IncPref(const std::string& key);

private:
    static engine::Routine CheckAll();
    /// Returns whether to wait before the next check.
    static bool Check(const NbAchievement& achievement);
    static void OnReported(const NbAchievement& achievement, int progress);
    static double Cached(const NbAchievement& achievement);
    static void Cache(const NbAchievement& achievement, double progress);

    inline static std::map<std::string, double> AchievementProgress; ///< The highest progress known to the account.
    inline static engine::RoutineHandle checking;
    inline static bool shouldCheckAgain = false, authCalled = false, failedAuthThisSession = false;
};
