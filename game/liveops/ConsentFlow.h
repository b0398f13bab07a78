#pragma once

#include "engine/core/Routine.h"

#include <memory>

/// Asks for the player's consent where the law wants it, and tells the services that depend on it.
class ConsentFlow {
public:
    /// Sends the question, so that its answer is there when the stage comes.
    void Begin();
    /// Shows the form, if one is needed. Ends after 8 seconds at the latest; a later answer still counts.
    engine::Routine Finish();

private:
    struct State {
        bool known = false;  ///< What the player's region wants.
        bool failed = false; ///< Nobody could say.
        bool over = false;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};
