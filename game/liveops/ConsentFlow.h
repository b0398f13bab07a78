#pragma once

#include "engine/core/Routine.h"
#include "services/Service.h"

/// Asks for the player's consent where the law requires it, and informs the services that depend on it.
class ConsentFlow {
public:
    /// Sends the request early, so that the answer is available when the stage begins.
    void Begin();
    /// Shows the form if one is needed. Finishes after 8 seconds at the latest; an answer after that still counts.
    engine::Routine Finish();
    /// Call this on platforms that ask the player themselves. They don't report errors.
    static void OnUMPCompleted();

private:
    /// Answered when the requirements of the player's region are known.
    services::PendingAnswer<services::Nothing> region;
};
