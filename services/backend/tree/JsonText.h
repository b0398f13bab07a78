#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Looks into JSON and changes it as text, in time that grows with its length alone: every number, and the order of the
/// members, stays as its writer had it. All but `Checked` take only text that is known to be JSON.
namespace services::backend::json {

constexpr std::size_t deepest = 32;

/// The text without the blanks around it. Throws a `RefusedRequest` unless it is JSON of at most this depth, in which
/// every member's name is a key and stands once.
std::string_view Checked(std::string_view text, std::size_t maxDepth = deepest);

struct Member {
    std::string name;
    std::string_view value;
};
inline bool IsObject(std::string_view text) { return text.starts_with('{'); }
/// None for what is no object.
std::vector<Member> Members(std::string_view text);
std::string Object(const std::vector<Member>& members);

using Text = std::optional<std::string_view>;
Text Find(Text text, std::string_view name);
Text FindDeep(Text text, std::span<const std::string> names);
/// With this value, or without any, at the end of these names. What is in the way becomes an object.
std::optional<std::string> With(Text text, std::span<const std::string> names, Text value);

// None for a value of another type.
std::optional<std::string> AsString(Text text);
std::optional<std::int64_t> AsInteger(Text text);

/// Bytes that are no UTF-8 are replaced.
std::string Quoted(std::string_view text);

} // namespace services::backend::json
