#pragma once

#include <functional>
#include <string>

/// Defines whether a window is available. If it isn't, its `WindowButton`s are hidden and their badges are ignored.
///
///     static const WindowSwitch leaderboardsAreOn("menu/Leaderboard", &LeaderboardController::IsSwitchedOn);
class WindowSwitch {
public:
    WindowSwitch(std::string layout, std::function<bool()> isOn);

    /// Returns whether the window's layout exists and all its switches are on.
    static bool IsOffered(const std::string& layout);
};
