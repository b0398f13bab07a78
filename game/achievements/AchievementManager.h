#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "game/achievements/NbAchievement.h"

#include <map>
#include <vector>

/// Keeps the account for games up to date with the game's achievements. As shipped there are none, and nobody asks.
class AchievementManager {
public:
    inline static std::vector<NbAchievement> Achievements;

    /// Whenever one is found complete, also again: who rewards it remembers what he has paid.
    inline static engine::Event<const NbAchievement&> onAward;
    /// Told once a run when the account confirms a completion. Without one, analytics are.
    inline static std::function<void(const NbAchievement&)> AchievementTrackingDelegate;
    /// The player wants to see his achievements, and must sign in first.
    inline static engine::Event<> onSignInNeeded;

    /// Signs in without asking the player.
    static void InitAchievements(std::function<void(bool isSignedIn)> done);
    static bool AuthAttempted() { return authCalled; }
    /// Fetches what the account knows, and then checks.
    static void LoadAchievementStatus();
    /// Reports what has risen, one a second. Asked while it runs, it looks once more afterwards.
    static void CheckAchievementUnlock();
    static bool IsCheckingAchievements() { return checking.IsRunning(); }
    static void OnAchievementButtonPressed();

    /// For counters that are prefs.
    static void IncPref(const std::string& key);

private:
    static engine::Routine CheckAll();
    /// Answers whether to wait before the next.
    static bool Check(const NbAchievement& achievement);
    static void OnReported(const NbAchievement& achievement, int progress);
    static double Cached(const NbAchievement& achievement);
    static void Cache(const NbAchievement& achievement, double progress);

    inline static std::map<std::string, double> AchievementProgress; ///< The highest that the account is known to have.
    inline static engine::RoutineHandle checking;
    inline static bool shouldCheckAgain = false, authCalled = false, failedAuthThisSession = false;
};
