#pragma once

#include <string>

namespace engine {
class Fields;
}

/// A countdown that goes on while the game is closed.
struct QuestTime {
    double timeRemaining = 0; ///< Seconds, when it was last checked:
    std::string timeString;   ///< at this time.

    void Describe(engine::Fields& f);
};
