#pragma once

namespace TDCore {

/// Forgets all that lasts for one match and lives outside its scene. Whoever keeps such a thing says so beside it:
///
///     static const MatchReset reset([] { pivotMod = 0; });
///
/// Subscriptions to events are not among these things: they end with their owners.
class MatchReset {
public:
    explicit MatchReset(void (*forget)());

    /// Before a match begins. The order among those who forget is free.
    static void Run();
};

} // namespace TDCore
