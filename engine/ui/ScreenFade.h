#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Color.h"

#include <string>

namespace engine {

/// Covers the screen with a colour, changes the scene behind it, and uncovers it. Blocks touches in the meantime.
class ScreenFade : public Component {
public:
    /// At speed 1, covering takes up to one second, and uncovering takes one second. A new fade replaces one that is
    /// still running.
    static void To(const std::string& scene, const Color& color = {0, 0, 0, 1}, float speed = 1);
    static bool IsRunning() { return static_cast<bool>(running); }

private:
    Routine Run(std::string scene, float seconds);
    static Ref<ScreenFade> running;
};

} // namespace engine
