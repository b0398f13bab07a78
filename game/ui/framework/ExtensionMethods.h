#pragma once

#include <string>

namespace engine {
class RectTransform;
class ScrollView;
} // namespace engine

/// Small sums that many screens need.
namespace ExtensionMethods {

/// The place of a value between two numbers, carried over to two others. What lies outside stops at the ends.
float Map(float value, float fromMin, float fromMax, float toMin, float toMax);

/// With a space between groups of three digits, for prices: "1 234 567". Nothing for 0.
std::string SpaceFormatString(int number);

/// The scroll position at which an element of the list stands in the middle of the view. Axis 0 is x, 1 is y.
float GetNormalizedPositionToCenter(const engine::ScrollView& view, const engine::RectTransform& target, int axis);
void ScrollToCenter(engine::ScrollView& view, const engine::RectTransform& target, int axis);

} // namespace ExtensionMethods
