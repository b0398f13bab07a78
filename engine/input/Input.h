#pragma once

#include "engine/window/WindowEvents.h"

#include <glm/vec2.hpp>
#include <span>

namespace engine {

/// Where fingers and the mouse are and which keys were pressed, as of this frame.
/// Places on the screen are pixels from its lower left corner, y up, like the world's.
class Input {
public:
    struct Button {
        bool held = false;
        bool pressed = false, released = false; ///< In this frame; a quick tap does both at once.
    };
    struct Pointer {
        int id = 0; ///< 0 is the mouse, fingers count from 1.
        glm::vec2 position{0};
        glm::vec2 movement{0}; ///< Since the last frame.
        Button buttons[3];     ///< A finger has only the first.
    };

    /// The mouse, and the fingers that touch the screen or left it in this frame.
    static std::span<const Pointer> Pointers();
    static const Pointer* FindPointer(int id);

    // The pointer that most code asks for: the finger that came first, else the mouse.
    static const Pointer& Primary();
    static glm::vec2 PointerPosition() { return Primary().position; }
    static bool IsPointerHeld(int button = 0) { return Primary().buttons[button].held; }
    static bool WasPointerPressed(int button = 0) { return Primary().buttons[button].pressed; }
    static bool WasPointerReleased(int button = 0) { return Primary().buttons[button].released; }

    /// Off, a finger that comes while another one is down counts for nothing until it is lifted.
    static void SetMultiTouch(bool on);

    static bool WasPressed(Key key);

    /// Whether the player asks to go back (Escape) and nobody has acted on it yet. Asking takes it: one press closes
    /// one thing.
    static bool ConsumeBackPress();

    /// The window's events, once the state above includes them.
    static Event<const WindowEvent&> onEvent;

    static glm::vec2 ToScreen(glm::vec2 windowPixels); ///< Turns a place of the window (y down) into one of the screen.
};

} // namespace engine
