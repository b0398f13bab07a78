#pragma once

#include <string>
#include <string_view>

namespace StringUtils {

/// Escapes a text for a web address: "a b+c" becomes "a%20b%2Bc".
std::string EscapeUrl(std::string_view text);
/// Removes accents, so that "Café" becomes "Cafe", and also some vowel signs of other scripts.
std::string RemoveDiacritics(std::string_view text);
std::string Base64(std::string_view bytes);

} // namespace StringUtils
