#pragma once

#include <map>
#include <regex>
#include <string>

/// Returns what the pattern's first group matches in files below a source folder, with their names. Skips comments.
std::map<std::string, std::string> FindInSource(const std::string& folder, const std::regex& pattern);
