#pragma once

#include "engine/values/Color.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {

/// Covers the screen in a colour, changes the scene behind it, and uncovers it. Nothing can be touched meanwhile.
class ScreenFade : public Component {
public:
    /// At speed 1 covering takes a second, and so does uncovering. A fade that begins during another one takes its
    /// place.
    static void To(const std::string& scene, const Color& color = {0, 0, 0, 1}, float speed = 1);
    static bool IsRunning() { return static_cast<bool>(running); }

private:
    Routine Run(std::string scene, float seconds);
    static Ref<ScreenFade> running;
};

} // namespace engine
