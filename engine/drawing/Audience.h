#pragma once

namespace engine {

/// Whether anybody draws the game. Code that only makes pictures asks first, and does nothing for an empty house:
///
///     if (!Audience::IsThere()) return;
///
/// No rule may depend on the answer.
class Audience {
public:
    static bool IsThere() { return isThere; }
    /// A test is watched, as it may take a picture at any time. A game without a window isn't, nor is a league of bots.
    static void Set(bool there) { isThere = there; }

private:
    inline static bool isThere = true;
};

} // namespace engine
