#pragma once

#include "engine/core/DateTime.h"

/// The time that the network told, carried on by the device's steady clock, so that nobody gains anything by setting
/// the device's clock. Until the network has told it, it is the device's own.
class NetworkClock {
public:
    /// Never fails, and is never 0.
    engine::DateTime Now();
    void Set(engine::DateTime utcNow);

    bool IsSet() const { return utcAtAnchor.ticks != 0; }
    /// The two clocks of the device disagree, so the time stands still until the network tells it again.
    bool IsDoubtful() const { return doubtful; }
    double SecondsSinceSet() const;

private:
    engine::DateTime utcAtAnchor;
    engine::DateTime systemAtAnchor;
    double steadyAtAnchor = 0;
    engine::DateTime lastAnswer;
    bool doubtful = false;
};
