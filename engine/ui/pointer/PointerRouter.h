#pragma once

#include "engine/ui/pointer/PointerEvent.h"

namespace engine {

/// Brings what fingers and the mouse do to the objects of the UI.
class PointerRouter {
public:
    /// Whether this pointer is over something of the UI that takes touches: what it does then isn't meant for the
    /// world.
    static bool IsOverUi(int pointer = 0);

    /// The object that the keyboard goes to.
    static SceneObject* Focus();
    static void SetFocus(SceneObject* object);
};

} // namespace engine
