#include "engine/values/ValueRange.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"

#include <fmt/format.h>

namespace engine {

float ValueRange::Draw(Random& random) const { return min == max ? min : random.Range(min, max); }

std::string ValueRange::ToText() const { return min == max ? fmt::format("{}", min) : fmt::format("{}..{}", min, max); }

void ValueRange::FromText(std::string_view text) {
    const std::size_t dots = text.find("..");
    const auto number = [](std::string_view part) { return static_cast<float>(text::ParseDouble(text::Trim(part))); };
    min = number(text.substr(0, dots));
    max = dots == std::string_view::npos ? min : number(text.substr(dots + 2));
}

} // namespace engine
