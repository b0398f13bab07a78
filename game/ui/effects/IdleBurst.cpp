/*
 * Runs a clock that wraps at the end of each period; the first `seconds` of it are the burst.
 */
#include "game/ui/effects/IdleBurst.h"

#include "game/ui/framework/NbModal.h"

#include <cmath>

std::optional<float> IdleBurst::Advance(const engine::SceneObject& moving, float seconds, float every) {
    if (!(seconds > 0)) return std::nullopt;
    const NbModal* window = NbModal::Top();
    // For objects outside the top window, time stands still, so a burst freezes midway instead of
    // ending.
    if (window == nullptr || moving.IsBelow(window->Owner()))
        time = std::fmod(time + engine::Time::UnscaledDelta(), std::max(every, seconds));
    return time < seconds ? std::optional(time / seconds) : std::nullopt;
}
