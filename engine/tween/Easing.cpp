/*
 * Maps the share of time that has passed to the share of the way that is done, with either a
 * stored curve or a row of the table of shapes. The table is indexed by the value of `Ease`, and
 * each row pairs a slow-starting function with the side it applies to. Its names also serve as the
 * text form, so reading a name gives a row number, which is cast back to an `Ease`.
 */
#include "engine/tween/Easing.h"

#include "engine/core/Text.h"

#include <cmath>
#include <numbers>
#include <stdexcept>

namespace engine {
namespace {

// Each function starts slowly. The "out" and "in-out" versions are mirrored from these.
float Sine(float t) { return 1 - std::cos(t * std::numbers::pi_v<float> / 2); }
float Quad(float t) { return t * t; }
float Cubic(float t) { return t * t * t; }
float Back(float t) {
    constexpr float overshoot = 1.70158f; // goes 10 % too far
    return t * t * ((overshoot + 1) * t - overshoot);
}
float WideBack(float t) {
    constexpr float overshoot = 1.70158f * 1.525f; // each half of the movement needs more overshoot to look the same
    return t * t * ((overshoot + 1) * t - overshoot);
}

enum class Side { In, Out, Both };
struct Shape {
    const char* name;
    float (*in)(float);
    Side side;
};
// Rows must stand in the order of `Ease`, because the enum value is the index. The assertion below
// compares only the number of rows.
constexpr Shape shapes[] = {
    {"Linear", nullptr, Side::In},       {"InSine", Sine, Side::In},   {"OutSine", Sine, Side::Out},
    {"InOutSine", Sine, Side::Both},     {"InQuad", Quad, Side::In},   {"OutQuad", Quad, Side::Out},
    {"InOutQuad", Quad, Side::Both},     {"InCubic", Cubic, Side::In}, {"OutCubic", Cubic, Side::Out},
    {"InOutCubic", Cubic, Side::Both},   {"InBack", Back, Side::In},   {"OutBack", Back, Side::Out},
    {"InOutBack", WideBack, Side::Both},
};
static_assert(std::size(shapes) == static_cast<std::size_t>(Ease::InOutBack) + 1);

} // namespace

float Easing::operator()(float part) const {
    if (curve) return curve->At(part);
    const Shape& shape = shapes[static_cast<std::size_t>(ease)];
    if (shape.in == nullptr || part <= 0 || part >= 1) return part; // exact at both ends
    switch (shape.side) {
    case Side::In: return shape.in(part);
    // Plays the function backwards from the end: OutQuad at 0.25 gives 1 - 0.75 * 0.75 = 0.4375.
    case Side::Out: return 1 - shape.in(1 - part);
    case Side::Both: break;
    }
    // Each half runs the function at double speed over half the way: InOutQuad gives 0.125 at
    // 0.25, and 0.875 at 0.75.
    return part < 0.5f ? shape.in(2 * part) / 2 : 1 - shape.in(2 - 2 * part) / 2;
}

std::string Easing::ToText() const { return curve ? curve->ToText() : shapes[static_cast<std::size_t>(ease)].name; }

// Both assignments replace the whole object through a converting constructor, so a name also drops
// an earlier curve.
void Easing::FromText(std::string_view text) {
    for (std::size_t i = 0; i < std::size(shapes); ++i)
        if (text::EqualsIgnoreCase(text, shapes[i].name)) {
            *this = static_cast<Ease>(i);
            return;
        }
    const Curve keys(text);
    if (keys.Keys().empty())
        throw std::invalid_argument("An ease must be a name such as OutQuad, or the keys of a curve");
    *this = keys;
}

} // namespace engine
