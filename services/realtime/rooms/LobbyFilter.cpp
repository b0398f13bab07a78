#include "services/realtime/rooms/LobbyFilter.h"

#include "services/realtime/protocol/Unpacker.h"

#include <algorithm>
#include <charconv>
#include <sstream>

namespace services::realtime {

static constexpr std::size_t maxLength = 200;

static Value ReadValue(const std::string& word) {
    if (word.size() >= 2 && word.front() == '\'' && word.back() == '\'') return word.substr(1, word.size() - 2);
    int number = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    if (error != std::errc() || end != word.data() + word.size()) throw BadMessage("invalid value in a filter");
    return number;
}

LobbyFilter::LobbyFilter(const std::string& text) {
    if (text.empty() || text == "1=1") return;
    if (text.size() > maxLength) throw BadMessage("filter too long");
    std::istringstream words(text);
    std::string joint = "AND";
    do {
        std::string key, sign, value;
        words >> key >> sign >> value;
        if (joint != "AND" || (sign != "=" && sign != ">=" && sign != "<=")) throw BadMessage("invalid filter");
        comparisons.push_back({key, sign, ReadValue(value)});
    } while (words >> joint);
}

std::vector<std::string> LobbyFilter::Texts() const {
    std::vector<std::string> texts;
    for (const Comparison& each : comparisons)
        if (const auto* text = std::get_if<std::string>(&each.value)) texts.push_back(*text);
    return texts;
}

bool LobbyFilter::Matches(const Properties& properties) const {
    return std::ranges::all_of(comparisons, [&](const Comparison& each) {
        const auto found = properties.find(each.key);
        if (found == properties.end()) return false;
        if (each.sign == "=") return found->second == each.value;
        const int *has = std::get_if<int>(&found->second), *bound = std::get_if<int>(&each.value);
        return has != nullptr && bound != nullptr && (each.sign == ">=" ? *has >= *bound : *has <= *bound);
    });
}

} // namespace services::realtime
