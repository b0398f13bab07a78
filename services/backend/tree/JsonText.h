#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Reads and changes JSON as text. Numbers and the order of members stay as they were written. All functions that take
/// JSON expect it to be valid, except for `Checked`.
namespace services::backend::json {

constexpr std::size_t deepest = 32;

/// Returns the text without surrounding whitespace. Throws `RefusedRequest` unless it is JSON of at most this depth, in
/// which all member names are valid keys and unique within their object.
std::string_view Checked(std::string_view text, std::size_t maxDepth = deepest);

struct Member {
    std::string name;
    std::string_view value;
};
inline bool IsObject(std::string_view text) { return text.starts_with('{'); }
/// Returns an empty list if the text isn't an object.
std::vector<Member> Members(std::string_view text);
std::string Object(const std::vector<Member>& members);

using Text = std::optional<std::string_view>;
Text Find(Text text, std::string_view name);
Text FindDeep(Text text, std::span<const std::string> names);
/// Returns the text with `value` at this path of names, or without the member there if there is no value. When a value
/// is set, anything on the path that is missing or isn't an object becomes an object.
std::optional<std::string> With(Text text, std::span<const std::string> names, Text value);

// These return nothing if the value has another type.
std::optional<std::string> AsString(Text text);
std::optional<std::int64_t> AsInteger(Text text);

/// Returns a JSON string. Replaces invalid UTF-8.
std::string Quoted(std::string_view text);

} // namespace services::backend::json
