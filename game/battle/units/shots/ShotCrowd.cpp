#include "game/battle/units/shots/ShotCrowd.h"

#include "engine/core/Time.h"

#include <algorithm>
#include <cmath>

namespace TDCore {
namespace {

constexpr float few = 12;        ///< Any more shots are drawn smaller.
constexpr float smallest = 0.5f; ///< Even smaller shots couldn't be recognised.
constexpr float fadeSeconds = 0.5f;

} // namespace

float ShotCrowd::Add() {
    // Each shot counts less and less, so this is about the number of shots in the last half second of real time.
    static float crowd = 0;
    static double last = 0;
    const double now = engine::Time::Real();
    crowd = crowd * std::exp(static_cast<float>(last - now) / fadeSeconds) + 1;
    last = now;
    return std::clamp(std::sqrt(few / crowd), smallest, 1.0f);
}

} // namespace TDCore
