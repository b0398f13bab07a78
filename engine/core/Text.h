#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Texts as files and messages have them: always in the invariant form, whatever the player's language.
/// The Parse functions throw `std::invalid_argument` on anything but a whole, well-formed value.
namespace engine::text {

bool ParseBool(std::string_view text);
std::int64_t ParseInt(std::string_view text);
double ParseDouble(std::string_view text);

/// Pieces between separators, empty ones kept.
std::vector<std::string_view> Split(std::string_view text, char separator);
std::string_view Trim(std::string_view text);
std::string Lower(std::string_view text);
bool EqualsIgnoreCase(std::string_view a, std::string_view b);
std::string Replace(std::string text, std::string_view what, std::string_view with);

} // namespace engine::text
