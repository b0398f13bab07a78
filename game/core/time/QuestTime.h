#pragma once

#include "engine/core/DateTime.h"

#include <string>

namespace engine {
class Fields;
}

/// A countdown that goes on while the game is closed. A clock that is set back never lengthens it.
struct QuestTime {
    double timeRemaining = 0; ///< Seconds, when it was last checked:
    std::string timeString;   ///< at this time. Empty: never.

    /// One that begins now.
    static QuestTime Of(double seconds);
    /// Takes off what has passed, and answers what is left. That may be less than nothing.
    double UpdateTimeRemaining();
    /// Looks at the clock only while there is time left.
    bool IsRunning() { return timeRemaining > 0 && UpdateTimeRemaining() > 0; }
    /// When it runs out, for a label that counts down.
    engine::DateTime End();

    struct Units {
        bool days = true, hours = true, minutes = true, seconds = false, milliseconds = false;
    };
    /// "2 days, 5 hours, 0 minutes" in the player's language, or as a clock shows it: "2:05:00".
    static std::string DisplayTimeRemaining(double seconds, bool textFormat, Units units);

    void Describe(engine::Fields& f);
};
