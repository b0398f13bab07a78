#pragma once

#include <string>

namespace engine {
class Fields;
}

/// A countdown that goes on while the game is closed.
struct QuestTime {
    double timeRemaining = 0; ///< Seconds, when it was last checked:
    std::string timeString;   ///< at this time.

    /// Begins now.
    static QuestTime Of(double seconds);
    /// Takes off what has passed since the last check. A clock that was set back adds nothing.
    void UpdateTimeRemaining();

    void Describe(engine::Fields& f);
};
