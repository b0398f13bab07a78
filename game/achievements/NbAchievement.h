#pragma once

#include <functional>
#include <string>

/// A counter of the game, and the number at which it counts as an achievement.
struct NbAchievement {
    std::string CanonicalName;
    std::string TrackingName; ///< Its id for analytics.
    std::string ID;           ///< Its id with the account for games, and in the prefs.
    std::function<int()> getNumerator;
    int denominator = 0;

    /// Whole percent, rounded down. It goes on beyond 100.
    int GetProgress() const;
    std::string ToString() const;
};
