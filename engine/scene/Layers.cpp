#include "engine/scene/Layers.h"

#include "engine/core/Text.h"

#include <array>
#include <charconv>
#include <fmt/format.h>
#include <stdexcept>

namespace engine {

static std::array<std::string, 32>& Names() {
    static auto* names = new std::array<std::string, 32>;
    return *names;
}

void Layers::SetName(int layer, std::string name) { Names().at(layer) = std::move(name); }

int Layers::Find(std::string_view nameOrNumber) {
    int number = -1;
    std::from_chars(nameOrNumber.data(), nameOrNumber.data() + nameOrNumber.size(), number);
    if (number >= 0 && number < 32) return number;
    for (std::size_t layer = 0; layer < Names().size(); ++layer)
        if (!nameOrNumber.empty() && Names()[layer] == nameOrNumber) return static_cast<int>(layer);
    throw std::invalid_argument(fmt::format("there is no layer '{}'", nameOrNumber));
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
    for (const std::string_view layer : text::Split(text, ',')) bits |= 1u << Layers::Find(text::Trim(layer));
}

} // namespace engine
