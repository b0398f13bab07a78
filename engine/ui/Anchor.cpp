/*
 * Converts anchors and margins to the text in files and back. Both read their numbers through one
 * helper, which accepts any count, and then check the count themselves. They assign only after
 * everything was parsed, so text that fails leaves the old value in place.
 */
#include "engine/ui/Anchor.h"

#include "engine/core/Text.h"

#include <fmt/format.h>
#include <stdexcept>
#include <vector>

namespace engine {
namespace {

std::vector<float> Numbers(std::string_view text) {
    std::vector<float> numbers;
    for (std::string_view part : text::Split(text, ','))
        numbers.push_back(static_cast<float>(text::ParseDouble(text::Trim(part))));
    return numbers;
}

} // namespace

std::string Anchor::ToText() const { return fmt::format("{},{}", share.x, share.y); }

void Anchor::FromText(std::string_view text) {
    // Names must match exactly, including case. They are only read: "top-left" is written back as
    // "0,1".
    static constexpr std::pair<std::string_view, glm::vec2> names[] = {
        {"center", {0.5f, 0.5f}}, {"left", {0, 0.5f}},     {"right", {1, 0.5f}},
        {"top", {0.5f, 1}},       {"bottom", {0.5f, 0}},   {"top-left", {0, 1}},
        {"top-right", {1, 1}},    {"bottom-left", {0, 0}}, {"bottom-right", {1, 0}}};
    for (const auto& [name, value] : names)
        if (name == text) {
            share = value;
            return;
        }
    // Checked before parsing, so that a misspelled name gets an error that quotes it, rather than
    // one about a number.
    if (text.find(',') == text.npos)
        throw std::invalid_argument(fmt::format("'{}' isn't a point such as top-left or 0.5,1", text));
    const std::vector<float> numbers = Numbers(text);
    if (numbers.size() != 2) throw std::invalid_argument("a point needs two numbers");
    share = {numbers[0], numbers[1]};
}

std::string Margins::ToText() const { return fmt::format("{},{},{},{}", left, top, right, bottom); }

void Margins::FromText(std::string_view text) {
    const std::vector<float> numbers = Numbers(text);
    // The order is left, top, right, bottom, so "10,20" gives 10 on the left and right, and 20 at
    // the top and bottom.
    if (numbers.size() == 1) *this = {numbers[0], numbers[0], numbers[0], numbers[0]};
    else if (numbers.size() == 2) *this = {numbers[0], numbers[1], numbers[0], numbers[1]};
    else if (numbers.size() == 4) *this = {numbers[0], numbers[1], numbers[2], numbers[3]};
    else throw std::invalid_argument("margins need one, two or four numbers");
}

} // namespace engine
