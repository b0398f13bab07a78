#include "game/ui/framework/ExtensionMethods.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/ScrollView.h"

float ExtensionMethods::Map(float value, float fromMin, float fromMax, float toMin, float toMax) {
    const float share = (std::clamp(value, fromMin, fromMax) - fromMin) / (fromMax - fromMin);
    return toMin + (toMax - toMin) * share;
}

std::string ExtensionMethods::SpaceFormatString(int number) {
    if (number == 0) return {};
    std::string digits = std::to_string(number);
    const int first = number < 0 ? 1 : 0;
    for (int place = static_cast<int>(digits.size()) - 3; place > first; place -= 3) digits.insert(place, 1, ' ');
    return digits;
}

float ExtensionMethods::GetNormalizedPositionToCenter(const engine::ScrollView& view,
                                                      const engine::RectTransform& target, int axis) {
    const float length = view.ScrollableLength()[axis];
    if (length <= 0) return view.NormalizedPosition()[axis];
    const engine::RectTransform& window = view.Viewport();
    const glm::vec2 distance = window.ScreenToLocal(target.ScreenRect().Center()) - window.LocalRect().Center();
    return std::clamp(view.NormalizedPosition()[axis] + distance[axis] / length, 0.0f, 1.0f);
}

void ExtensionMethods::ScrollToCenter(engine::ScrollView& view, const engine::RectTransform& target, int axis) {
    view.SetNormalizedPosition(axis, GetNormalizedPositionToCenter(view, target, axis));
}

float ExtensionMethods::GetGlideStart(const engine::ScrollView& view, float end, int axis) {
    constexpr float longestWay = 300;
    const float reach = longestWay / std::max(view.ScrollableLength()[axis], 1.0f);
    return std::clamp(view.NormalizedPosition()[axis], end - reach, end + reach);
}
