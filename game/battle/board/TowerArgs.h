#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace TDCore {

/// A tower's running state: timers, ammunition and what its scripts have saved. A rebuilt tower can inherit it. It may
/// come from the other device, so readers ask for each value by key and type.
class TowerArgs {
public:
    using Value = std::variant<bool, int, float>;

    void Set(std::string_view key, Value value);
    // These leave `value` unchanged if the key is missing or has a value of another type.
    void Get(std::string_view key, bool& value) const;
    void Get(std::string_view key, int& value) const;
    void Get(std::string_view key, float& value) const;
    bool IsEmpty() const { return entries.empty(); }

    /// Returns a JSON object with the values in the order they were first set, or an empty string if there are none.
    std::string ToJson() const;
    /// Ignores values that it can't read.
    static TowerArgs FromJson(std::string_view text);

private:
    template <class T> void Read(std::string_view key, T& value) const;

    std::vector<std::pair<std::string, Value>> entries;
};

} // namespace TDCore
