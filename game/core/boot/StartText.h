#pragma once

#include <string>

/// A text of the start-up screens: in the player's language once its texts are loaded, and until then, or when the tag
/// is missing, in English.
std::string StartText(const char* tag, const char* english);
