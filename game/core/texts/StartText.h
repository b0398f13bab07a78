#pragma once

#include <string>
#include <vector>

/// A text of the start-up screens, with the values in its places {0}, {1}... These screens must work when no text can
/// be read, so they bring their English with them.
std::string StartText(const char* tag, const char* english, const std::vector<std::string>& values = {});
