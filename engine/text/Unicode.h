#pragma once

#include <string>
#include <string_view>

/// Letters of the world: texts are UTF-8 outside and code points where they are shaped.
namespace engine::unicode {

/// Broken bytes become U+FFFD.
std::u32string Decode(std::string_view utf8);
void Append(std::string& utf8, char32_t letter);
std::string Encode(std::u32string_view letters);

/// For the Latin letters of Western Europe. All others stay as they are.
std::string Upper(std::string_view utf8);
std::string Lower(std::string_view utf8);

/// Chinese, Japanese and such: lines may break between any two of them.
bool IsIdeographic(char32_t letter);
bool IsSpace(char32_t letter);
/// Belongs to the letter before it: vowel signs, accents, joiners.
bool IsMark(char32_t letter);
/// Letters of different scripts are shaped apart. Signs and digits, which belong to all, answer 0.
int ScriptOf(char32_t letter);
/// Whether a line may end between these two letters.
bool CanBreakBetween(char32_t before, char32_t after);

} // namespace engine::unicode
