#pragma once

#include <string>

namespace engine {
class RectTransform;
class ScrollView;
} // namespace engine

/// Small helpers for screens and controls.
namespace ExtensionMethods {

/// Maps a value from one range to another. Values outside the first range are clamped to its limits.
float Map(float value, float fromMin, float fromMax, float toMin, float toMax);

/// Formats a number with a space between groups of three digits: "1 234 567". Returns an empty string for 0.
std::string SpaceFormatString(int number);

/// Returns the scroll position that brings `target` closest to the middle of the view. Axis 0 is x, 1 is y.
float GetNormalizedPositionToCenter(const engine::ScrollView& view, const engine::RectTransform& target, int axis);
void ScrollToCenter(engine::ScrollView& view, const engine::RectTransform& target, int axis);
/// Returns the scroll position from which to glide to `end`. It is close by, because a long list that rushes past
/// flickers enough to trigger a seizure.
float GetGlideStart(const engine::ScrollView& view, float end, int axis);

} // namespace ExtensionMethods
