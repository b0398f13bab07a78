#pragma once

#include <string>
#include <vector>

/// Returns a text with the values in its places {0}, {1}... The start-up screens must work even if no texts can be
/// read, so the caller also passes the English text.
std::string StartText(const char* tag, const char* english, const std::vector<std::string>& values = {});
