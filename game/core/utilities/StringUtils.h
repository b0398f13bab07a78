#pragma once

#include <string>
#include <string_view>

namespace StringUtils {

/// A text as part of a web address: "a b+c" becomes "a%20b%2Bc".
std::string EscapeUrl(std::string_view text);
/// "Café" becomes "Cafe". Vowel signs of other scripts go as well.
std::string RemoveDiacritics(std::string_view text);
std::string Base64(std::string_view bytes);

} // namespace StringUtils
