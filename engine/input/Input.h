#pragma once

#include "engine/window/WindowEvents.h"

#include <glm/vec2.hpp>
#include <span>

namespace engine {

/// The positions of the fingers and the mouse, and the keys that were pressed, as of this frame. Screen positions are
/// in pixels from the lower left corner, with y pointing up.
class Input {
public:
    struct Button {
        bool held = false;
        bool pressed = false, released = false; ///< In this frame. A quick tap sets both at once.
    };
    struct Pointer {
        int id = 0; ///< 0 is the mouse, and fingers are numbered from 1.
        glm::vec2 position{0};
        glm::vec2 movement{0}; ///< In this frame.
        /// Where the last press began and ended. `position` may already be far from there if a frame takes long.
        glm::vec2 pressedAt{0}, releasedAt{0};
        Button buttons[3]; ///< A finger only uses the first one.
    };

    /// Returns the mouse, and the fingers that touch the screen or left it in this frame.
    static std::span<const Pointer> Pointers();
    static const Pointer* FindPointer(int id);

    // The pointer that most code needs: the finger that touched the screen first, or else the mouse.
    static const Pointer& Primary();
    static glm::vec2 PointerPosition() { return Primary().position; }
    static bool IsPointerHeld(int button = 0) { return Primary().buttons[button].held; }
    static bool WasPointerPressed(int button = 0) { return Primary().buttons[button].pressed; }
    static bool WasPointerReleased(int button = 0) { return Primary().buttons[button].released; }

    /// If off, a finger that touches the screen while another one is down is ignored until it is lifted.
    static void SetMultiTouch(bool on);

    static bool WasPressed(Key key);

    /// Returns whether the player has pressed Escape in this frame to go back, and no code has reacted to it yet. Only
    /// the first call after a press returns true, so that one press closes only one thing.
    static bool ConsumeBackPress();

    /// Raised for each event of the window, after the state above has been updated, but not for ignored fingers.
    static Event<const WindowEvent&> onEvent;

    static glm::vec2 ToScreen(glm::vec2 windowPixels); ///< Converts a window position (y down) to a screen position.
};

} // namespace engine
