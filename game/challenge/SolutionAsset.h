#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A list of stored solutions, two lines each, for a host whose challenges have them.
class SolutionAsset {
public:
    /// One of the two lists of `GameSettings`.
    explicit SolutionAsset(bool isOneCard);
    static SolutionAsset FromText(std::string_view text);

    int Count() const { return static_cast<int>(txtLines.size()) / 2; }
    /// Any one; none from an empty list.
    std::optional<std::pair<std::string, std::string>> Get() const;

private:
    SolutionAsset() = default;

    std::vector<std::string> txtLines; ///< Those that a line break ends.
};
