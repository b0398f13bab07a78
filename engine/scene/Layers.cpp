/*
 * Converts a set of the layers 0 to 31, one bit each, to text and back: `all`, a list such as `0,
 * 5`, or an empty text for none.
 */
#include "engine/scene/Layers.h"

#include "engine/core/Text.h"

#include <fmt/format.h>
#include <stdexcept>

namespace engine {

int LayerMask::ReadLayer(std::string_view number) {
    const std::int64_t layer = text::ParseInt(number);
    // The range matters for `FromText`, where shifting a 32-bit value by 32 or more would be
    // undefined.
    if (layer < 0 || layer > 31) throw std::invalid_argument(fmt::format("invalid layer: {} (use 0 to 31)", number));
    return static_cast<int>(layer);
}

std::string LayerMask::ToText() const {
    if (bits == ~0u) return "all";
    std::string text;
    for (int layer = 0; layer < 32; ++layer)
        if (Has(layer)) text += fmt::format("{}{}", text.empty() ? "" : ", ", layer);
    return text;
}

void LayerMask::FromText(std::string_view text) {
    bits = text == "all" ? ~0u : 0;
    if (bits != 0 || text.empty()) return;
    // For example, `0, 5` gives 1 | 32 = 33. Repeated layers do no harm.
    for (const std::string_view layer : text::Split(text, ',')) bits |= 1u << ReadLayer(text::Trim(layer));
}

} // namespace engine
