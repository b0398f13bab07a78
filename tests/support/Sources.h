#pragma once

#include <map>
#include <regex>
#include <string>

/// All that a pattern finds in files below a folder of the source.
std::map<std::string, std::string> FindInSource(const std::string& folder, const std::regex& pattern);
