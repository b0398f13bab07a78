#pragma once

#include "engine/values/Curve.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// How a movement gains and loses speed. "Back" goes a little too far on its way.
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

/// One of the named eases, or a curve from (0, 0) to (1, 1). Files write the ease's name or the curve's keys.
class Easing {
public:
    Easing(Ease ease = Ease::OutQuad) : ease(ease) {}
    Easing(const Curve& curve) : curve(std::make_shared<const Curve>(curve)) {}

    /// How far the movement is, when this part of its time has passed.
    float operator()(float part) const;

    std::string ToText() const;
    void FromText(std::string_view text);

private:
    Ease ease = Ease::OutQuad;
    std::shared_ptr<const Curve> curve; // instead of the ease
};

} // namespace engine
