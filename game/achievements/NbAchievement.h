#pragma once

#include <functional>
#include <string>

/// A counter of the game, and the value at which it becomes an achievement.
struct NbAchievement {
    std::string CanonicalName;
    std::string TrackingName; ///< The id for analytics.
    std::string ID;           ///< The id in the player's games account, and in the prefs.
    std::function<int()> getNumerator;
    int denominator = 0;

    /// Returns the progress in percent, rounded down. It can exceed 100.
    int GetProgress() const;
    std::string ToString() const;
};
