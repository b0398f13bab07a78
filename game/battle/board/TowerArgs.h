#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace TDCore {

/// The running state that a rebuilt tower inherits from the one it replaces: timers, ammunition, what its scripts keep.
/// It may have come from the other device, so whoever reads it names what he takes.
class TowerArgs {
public:
    using Value = std::variant<bool, int, float>;

    void Set(std::string_view key, Value value);
    // Leave the variable as it is when the key is missing or holds another type.
    void Get(std::string_view key, bool& value) const;
    void Get(std::string_view key, int& value) const;
    void Get(std::string_view key, float& value) const;
    bool IsEmpty() const { return entries.empty(); }

    /// One JSON object, in the order of setting; an empty text for no state.
    std::string ToJson() const;
    /// Drops what it can't read.
    static TowerArgs FromJson(std::string_view text);

private:
    template <class T> void Read(std::string_view key, T& value) const;

    std::vector<std::pair<std::string, Value>> entries;
};

} // namespace TDCore
