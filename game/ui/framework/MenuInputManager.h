#pragma once

#include "engine/scene/Component.h"

/// The back key of the menu: it closes the top window, and offers to quit the game when there is none.
class MenuInputManager : public engine::Component {
public:
    /// Whether the back key was pressed in this frame and nothing has used it yet. Asking uses it up. While a
    /// `NativeDialog` lies above everything, the key is for that alone.
    static bool BackPress();
    /// A lesson that leads the player puts its answer here.
    inline static std::function<bool()> ignoresBack;

    void OnUpdate() override;

    /// The menu asks the player whether he wants to quit.
    static void QuitGamePopup() { onQuitAsked(); }
    inline static engine::Event<> onQuitAsked;
    /// What he agreed to.
    static void QuitGame();
};
