#pragma once

#include "engine/scene/Component.h"

/// Offers to quit when the back key is pressed in the menu. Open windows read the key themselves.
class MenuInputManager : public engine::Component {
public:
    /// Returns whether the back key was pressed in this frame and nothing else has used the press. If so, this call
    /// uses it up. Always false while a `NativeDialog` is open, since the key then belongs to the dialog, and while
    /// `ignoresBack` returns true.
    static bool BackPress();
    /// Set by the tutorial. Returns true while a lesson guides the player and the back key must be ignored.
    inline static std::function<bool()> ignoresBack;

    void OnUpdate() override;

    /// Makes the menu ask the player whether to quit.
    static void QuitGamePopup() { onQuitAsked(); }
    inline static engine::Event<> onQuitAsked;
    /// Quits the game without asking.
    static void QuitGame();
};
