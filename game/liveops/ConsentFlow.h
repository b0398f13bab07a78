#pragma once

#include "engine/core/Routine.h"
#include "services/Service.h"

/// Asks for the player's consent where the law requires it, and informs the services that depend on it.
class ConsentFlow {
public:
    /// Asks early which rules apply in the player's region, so that `Finish` has to wait less.
    void Begin();
    /// Shows the form if one is needed. Finishes after about 8 seconds at the latest, but the player's answer still
    /// counts later.
    engine::Routine Finish();
    /// For testers: informs the services about the player's consent, without showing the form.
    static void OnUMPCompleted();

private:
    /// The consent service's answer about the player's region.
    services::PendingAnswer<services::Nothing> region;
};
