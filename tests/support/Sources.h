#pragma once

#include <map>
#include <regex>
#include <string>

/// Finds the pattern in all files below a source folder, except in comments that begin with two slashes. Returns the
/// text that its first group matches, with the name of the file.
std::map<std::string, std::string> FindInSource(const std::string& folder, const std::regex& pattern);
