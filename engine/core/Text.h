#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Parses and edits strings in files and messages. Their format never depends on the player's language. The Parse
/// functions throw `std::invalid_argument` unless the whole string is a valid value.
namespace engine::text {

bool ParseBool(std::string_view text);
std::int64_t ParseInt(std::string_view text);
double ParseDouble(std::string_view text);

/// Returns the pieces between separators, including empty ones.
std::vector<std::string_view> Split(std::string_view text, char separator);
std::string_view Trim(std::string_view text);
std::string Lower(std::string_view text);
bool EqualsIgnoreCase(std::string_view a, std::string_view b);
std::string Replace(std::string text, std::string_view what, std::string_view with);

} // namespace engine::text
