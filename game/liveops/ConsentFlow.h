#pragma once

#include "engine/core/Routine.h"
#include "services/Service.h"

/// Asks for the player's consent where the law wants it, and tells the services that depend on it.
class ConsentFlow {
public:
    /// Sends the question, so that its answer is there when the stage comes.
    void Begin();
    /// Shows the form, if one is needed. Ends after 8 seconds at the latest; a later answer still counts.
    engine::Routine Finish();
    /// For a platform that has asked the player by itself, and tells no errors.
    static void OnUMPCompleted();

private:
    services::PendingAnswer<services::Nothing> region; ///< Answered when it is known what the player's region wants.
};
