#pragma once

#include <functional>
#include <string>

/// Says whether a window is on offer. While it isn't, no `WindowButton` leads to it and its badge is silent.
///
///     static const WindowSwitch checkInIsOn("checkin/Window", &DailyCheckInController::IsEnabled);
class WindowSwitch {
public:
    WindowSwitch(std::string layout, std::function<bool()> isOn);

    /// The window exists, and no switch of it is off.
    static bool IsOffered(const std::string& layout);
};
