#pragma once

namespace TDCore {

/// Resets state that lasts for one match but isn't part of its scene. Declare one of these beside such state:
///
///     static const MatchReset reset([] { pivotMod = 0; });
///
/// Subscriptions to events don't need this, since they end with their owners.
class MatchReset {
public:
    explicit MatchReset(void (*forget)());

    /// Called before a match begins. Don't rely on the order of the resets.
    static void Run();
};

} // namespace TDCore
