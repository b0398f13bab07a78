#pragma once

#include <string>
#include <string_view>

/// Functions for the letters of all languages. Texts are stored as UTF-8, and converted to code points for shaping.
namespace engine::unicode {

/// Invalid bytes become U+FFFD.
std::u32string Decode(std::string_view utf8);
void Append(std::string& utf8, char32_t letter);
std::string Encode(std::u32string_view letters);

/// These only change the Latin letters of Western Europe.
std::string Upper(std::string_view utf8);
std::string Lower(std::string_view utf8);

/// Returns whether a letter is Chinese, Japanese or similar. Lines may break beside most of these.
bool IsIdeographic(char32_t letter);
bool IsSpace(char32_t letter);
/// Returns whether a character belongs to the letter before it, such as a vowel sign, an accent or a joiner.
bool IsMark(char32_t letter);
/// Returns the script of a letter. Different scripts are shaped separately. Returns 0 for characters that several
/// scripts share, such as a comma.
int ScriptOf(char32_t letter);
/// Returns whether a line may end between these two letters.
bool CanBreakBetween(char32_t before, char32_t after);

} // namespace engine::unicode
