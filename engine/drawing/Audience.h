#pragma once

namespace engine {

/// Whether anybody can see the game. If nobody can, skip code that only displays something:
///
///     if (!Audience::IsThere()) return;
///
/// The game's rules must not depend on this.
class Audience {
public:
    static bool IsThere() { return isThere; }
    /// Set this to false if the game has no window, or while bots play each other. Most tests leave it true, since they
    /// may take pictures.
    static void Set(bool there) { isThere = there; }

private:
    inline static bool isThere = true;
};

} // namespace engine
