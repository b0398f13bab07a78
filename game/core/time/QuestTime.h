#pragma once

#include "engine/core/DateTime.h"

#include <string>

namespace engine {
class Fields;
}

/// A countdown that continues while the game is closed. Setting the clock back never makes it longer.
struct QuestTime {
    double timeRemaining = 0; ///< Seconds left at the last check.
    std::string timeString;   ///< When that check was. Empty if there was none.

    /// Returns a countdown that starts now.
    static QuestTime Of(double seconds);
    /// Subtracts the time that has passed, and returns the seconds that are left, which may be below 0.
    double UpdateTimeRemaining();
    /// Returns whether there is time left. Doesn't read the clock once the countdown has ended.
    bool IsRunning() { return timeRemaining > 0 && UpdateTimeRemaining() > 0; }
    /// Returns when the countdown ends, for a label that shows it.
    engine::DateTime End();

    struct Units {
        bool days = true, hours = true, minutes = true, seconds = false, milliseconds = false;
    };
    /// Returns "2 days, 5 hours, 0 minutes" in the player's language or, without `textFormat`, "2:05:00".
    static std::string DisplayTimeRemaining(double seconds, bool textFormat, Units units);

    void Describe(engine::Fields& f);
};
