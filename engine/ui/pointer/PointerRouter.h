#pragma once

#include "engine/ui/pointer/PointerEvent.h"

namespace engine {

/// Delivers pointer and keyboard input to the objects of the UI.
class PointerRouter {
public:
    /// Returns whether this pointer is over a part of the UI that takes touches, so that its input isn't for the world.
    static bool IsOverUi(int pointer = 0);

    /// Returns the object that receives keyboard input.
    static SceneObject* Focus();
    static void SetFocus(SceneObject* object);
};

} // namespace engine
