#pragma once

#include "engine/core/DateTime.h"

/// The time from the network, carried on by the device's steady clock. Until it is set, this is the device's own time.
class NetworkClock {
public:
    /// Never throws, and never returns 0.
    engine::DateTime Now();
    void Set(engine::DateTime utcNow);

    bool IsSet() const { return utcAtAnchor.ticks != 0; }
    /// Returns whether the device's system clock and steady clock disagree. The time stands still while they do.
    bool IsDoubtful() const { return doubtful; }
    double SecondsSinceSet() const;

private:
    engine::DateTime utcAtAnchor;
    engine::DateTime systemAtAnchor;
    double steadyAtAnchor = 0;
    engine::DateTime lastAnswer;
    bool doubtful = false;
};
