#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace server {

/// Runs an operator's command, such as {"grant", "Anna", "coins=500"}, on the cloud's database. Returns the text to
/// print, or nothing if there is no such command. Throws if its input is invalid.
std::optional<std::string> RunCommand(const std::vector<std::string>& words, const std::filesystem::path& dataFolder);

} // namespace server
