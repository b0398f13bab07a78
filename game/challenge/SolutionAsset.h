#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A list of stored solutions with two lines each.
class SolutionAsset {
public:
    /// Loads one of the two lists in `GameSettings`.
    explicit SolutionAsset(bool isOneCard);
    static SolutionAsset FromText(std::string_view text);

    int Count() const { return static_cast<int>(txtLines.size()) / 2; }
    /// Returns a random solution, or nothing if the list is empty.
    std::optional<std::pair<std::string, std::string>> Get() const;

private:
    SolutionAsset() = default;

    std::vector<std::string> txtLines; ///< Without the last line if it has no line break.
};
