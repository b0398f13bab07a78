/*
 * Stores a tower's state as a short list of keyed values and carries it between devices as JSON.
 * `ToJson` and `FromJson` are counterparts: type and order survive the trip, and infinity is
 * replaced by `endless` and restored. Reading text is bounded in length and in the size of
 * numbers, because it may come from the other device.
 */
#include "game/battle/board/TowerArgs.h"

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>

namespace TDCore {

/// Stands for infinity, which JSON can't express. The timer of a tower that waits indefinitely is infinite.
constexpr float endless = 1e30f;
constexpr double largestCount = 1e6;
constexpr std::size_t longestText = 4096;

// Keys stay unique because an existing entry is overwritten in place, even by a value of another
// type.
void TowerArgs::Set(std::string_view key, Value value) {
    for (auto& entry : entries)
        if (entry.first == key) {
            entry.second = value;
            return;
        }
    entries.emplace_back(key, value);
}

template <class T> void TowerArgs::Read(std::string_view key, T& value) const {
    for (const auto& [name, stored] : entries)
        if (name == key && std::holds_alternative<T>(stored)) value = std::get<T>(stored);
}
void TowerArgs::Get(std::string_view key, bool& value) const { Read(key, value); }
void TowerArgs::Get(std::string_view key, int& value) const { Read(key, value); }
void TowerArgs::Get(std::string_view key, float& value) const { Read(key, value); }

std::string TowerArgs::ToJson() const {
    if (entries.empty()) return {};
    nlohmann::ordered_json json;
    for (const auto& [key, value] : entries) {
        if (const float* number = std::get_if<float>(&value)) json[key] = std::clamp(*number, -endless, endless);
        else if (const int* count = std::get_if<int>(&value)) json[key] = *count;
        else json[key] = std::get<bool>(value);
    }
    return json.dump();
}

TowerArgs TowerArgs::FromJson(std::string_view text) {
    TowerArgs args;
    if (text.empty() || text.size() > longestText) return args;
    // With exceptions turned off, malformed text gives a discarded value, which the object check
    // rejects.
    const auto json = nlohmann::ordered_json::parse(text, nullptr, false);
    if (!json.is_object()) return args;
    for (const auto& [key, value] : json.items()) {
        if (value.is_boolean()) args.Set(key, value.get<bool>());
        if (!value.is_number()) continue;
        const auto number = value.get<double>();
        // Limiting the number first keeps the cast within the range of int: 5000000 becomes
        // 1000000.
        if (value.is_number_integer()) args.Set(key, static_cast<int>(std::clamp(number, -largestCount, largestCount)));
        else if (number >= endless) args.Set(key, std::numeric_limits<float>::infinity());
        else args.Set(key, static_cast<float>(std::max<double>(number, -endless)));
    }
    return args;
}

} // namespace TDCore
