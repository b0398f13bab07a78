#include "engine/values/Gradient.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <fmt/format.h>

namespace engine {

Color Gradient::At(float place) const {
    if (keys.empty()) return {};
    const auto next = std::find_if(keys.begin(), keys.end(), [place](const Key& key) { return key.place > place; });
    if (next == keys.begin()) return next->color;
    const Key& before = next[-1];
    if (next == keys.end()) return before.color;
    return Lerp(before.color, next->color, (place - before.place) / (next->place - before.place));
}

std::string Gradient::ToText() const {
    std::string text;
    for (const Key& key : keys) text += fmt::format("{}{} {}", text.empty() ? "" : ", ", key.color.ToText(), key.place);
    return text;
}

void Gradient::FromText(std::string_view text) {
    keys.clear();
    if (text::Trim(text).empty()) return;
    const auto parts = text::Split(text, ',');
    std::size_t lastPlaced = 0;
    for (const std::string_view part : parts) {
        const std::string_view written = text::Trim(part);
        const std::size_t space = written.find(' ');
        Key key;
        key.color.FromText(written.substr(0, space));
        const bool isPlaced = space != std::string_view::npos, isLast = keys.size() + 1 == parts.size();
        if (isPlaced) key.place = static_cast<float>(text::ParseDouble(text::Trim(written.substr(space))));
        else if (isLast && !keys.empty()) key.place = 1;
        keys.push_back(key);
        if (!isPlaced && !isLast) continue;
        const std::size_t last = keys.size() - 1;
        for (std::size_t i = lastPlaced + 1; i < last; ++i)
            keys[i].place = keys[lastPlaced].place +
                            (key.place - keys[lastPlaced].place) * float(i - lastPlaced) / float(last - lastPlaced);
        lastPlaced = last;
    }
    if (!std::is_sorted(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.place < b.place; }))
        throw std::invalid_argument(fmt::format("the places of the colours must not decrease: '{}'", text));
}

} // namespace engine
