#pragma once

namespace engine {

/// Whether anybody sees the game. Code that only displays something checks this first, and does nothing if not:
///
///     if (!Audience::IsThere()) return;
///
/// No rule may depend on the result.
class Audience {
public:
    static bool IsThere() { return isThere; }
    /// Tests count as seen, since they may take pictures. Games without a window and leagues of bots don't.
    static void Set(bool there) { isThere = there; }

private:
    inline static bool isThere = true;
};

} // namespace engine
