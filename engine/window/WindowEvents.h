#pragma once

#include "engine/core/Event.h"

#include <glm/vec2.hpp>
#include <string>

namespace engine {

/// Keys that type an ASCII character have its code: `Key('a')`. The others have names.
enum class Key {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Enter = 13,
    Escape = 27,
    Space = 32,
    Delete = 127,
    Left = 256,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    F1,
    F2,
    F3,
    F4,
    F5,
    F6,
    F7,
    F8,
    F9,
    F10,
    F11,
    F12
};

/// Something that happened to the window. Only the fields that are listed for its kind have a meaning.
struct WindowEvent {
    enum class Kind {
        PointerDown,   ///< pointer, button, position
        PointerMove,   ///< pointer, position
        PointerUp,     ///< pointer, button, position
        PointerCancel, ///< pointer: the system has taken over, and no click follows
        Wheel,         ///< position, wheel
        KeyDown,       ///< key, repeated, control, shift
        KeyUp,         ///< key, repeated, control, shift
        Text,          ///< text: finished characters that the player has typed
        Focus,         ///< on
        Pause,         ///< on: the game has left the screen
        Resize,        ///< size
        Quit
    };
    Kind kind{};
    int pointer = 0;       ///< 0 is the mouse, and fingers are numbered from 1.
    int button = 0;        ///< 0 is the primary button, 1 the secondary and 2 the middle one. Fingers only use 0.
    glm::vec2 position{0}; ///< In pixels of the game's screen, with y pointing down.
    glm::vec2 wheel{0};    ///< In notches: x to the right, y away from the player.
    engine::Key key{};
    bool repeated = false, control = false, shift = false;
    bool on = false;
    std::string text;
    glm::ivec2 size{0};
};

/// Delivers the window's events in the input phase of each frame, in the order in which they were posted. Tests post
/// the same events that a player would cause.
class WindowEvents {
public:
    static Event<const WindowEvent&> onEvent;

    /// Delivers an event in the next input phase.
    static void Post(WindowEvent event);

private:
    friend class Program;
    /// Posts the events that the desktop has reported since the last call.
    static void Collect();
    static bool AreWaiting();
};

} // namespace engine
