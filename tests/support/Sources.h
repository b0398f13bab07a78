#pragma once

#include <map>
#include <regex>
#include <string>

/// Finds the pattern in all files below a source folder, but ignores everything after two slashes in a line. Returns
/// the text that its first group matches, with the name of a file that contains it.
std::map<std::string, std::string> FindInSource(const std::string& folder, const std::regex& pattern);
