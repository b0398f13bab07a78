#pragma once

#include "engine/values/Curve.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// How a movement speeds up and slows down. The "Back" versions overshoot a little.
enum class Ease : std::uint8_t {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InBack,
    OutBack,
    InOutBack,
};

/// One of the named eases, or a curve from (0, 0) to (1, 1). Files contain the ease's name or the curve's keys.
class Easing {
public:
    Easing(Ease ease = Ease::OutQuad) : ease(ease) {}
    Easing(const Curve& curve) : curve(std::make_shared<const Curve>(curve)) {}

    /// Returns the share of the way that is done when `part` of the time (0 to 1) has passed.
    float operator()(float part) const;

    std::string ToText() const;
    void FromText(std::string_view text);

private:
    Ease ease = Ease::OutQuad;
    std::shared_ptr<const Curve> curve; // used instead of `ease` if set
};

} // namespace engine
