#include "engine/values/Curve.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

namespace engine {

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](float wanted, const Key& key) { return wanted < key.time; });
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;

    const Key& from = next[-1];
    const Key& to = *next;
    const float length = to.time - from.time;
    const float t = (time - from.time) / length;
    const float t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.slopeAfter +
           (3 * t2 - 2 * t3) * to.value + (t3 - t2) * length * to.slopeBefore;
}

std::string Curve::ToText() const {
    std::string text;
    for (const Key& key : keys)
        text += fmt::format("{}{} {} {} {}", text.empty() ? "" : ", ", key.time, key.value, key.slopeBefore,
                            key.slopeAfter);
    return text;
}

void Curve::FromText(std::string_view text) {
    std::vector<Key> read;
    std::vector<bool> smooth;
    if (!text::Trim(text).empty())
        for (const std::string_view part : text::Split(text, ',')) {
            std::vector<float> numbers;
            for (const std::string_view number : text::Split(text::Trim(part), ' '))
                if (!number.empty()) numbers.push_back(static_cast<float>(text::ParseDouble(number)));
            if (numbers.size() != 2 && numbers.size() != 4)
                throw std::invalid_argument(
                    "A curve's key must be \"time value\" or \"time value slope slope\", not \"" + std::string(part) +
                    "\"");
            if (!read.empty() && !(numbers[0] > read.back().time))
                throw std::invalid_argument("The times of a curve's keys must increase: " + std::string(text));
            smooth.push_back(numbers.size() == 2);
            numbers.resize(4);
            read.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
        }
    for (std::size_t i = 0; i < read.size(); ++i) {
        if (!smooth[i] || read.size() < 2) continue;
        const Key& before = read[i == 0 ? 0 : i - 1];
        const Key& after = read[std::min(i + 1, read.size() - 1)];
        read[i].slopeBefore = read[i].slopeAfter = (after.value - before.value) / (after.time - before.time);
    }
    keys = std::move(read);
}

} // namespace engine
