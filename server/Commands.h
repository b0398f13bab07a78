#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace server {

/// Runs one of the operator's commands, such as {"grant", "Anna", "coins=500"}, on the cloud's database. Answers what
/// to print, or nothing when these words are no command. Throws when its input is wrong.
std::optional<std::string> RunCommand(const std::vector<std::string>& words, const std::filesystem::path& dataFolder);

} // namespace server
