#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace services::backend {

using Keys = std::vector<std::string>;

/// These return the non-empty keys between the slashes. They throw `RefusedRequest` if the path is invalid.
Keys KeysOfNode(std::string_view path);
Keys KeysOfFile(std::string_view path);

std::string PathOf(std::span<const std::string> keys);
std::string_view LastKey(std::string_view path);

/// Returns whether the text has no ASCII control characters and none of # $ . / [ ].
bool IsKey(std::string_view text);
/// Returns the number of characters, or nothing if the text isn't valid UTF-8.
std::optional<std::size_t> CountCharacters(std::string_view text);
/// Returns whether the text is valid UTF-8 without ASCII control characters, and has at most `maxCharacters`.
bool IsPlainText(std::string_view text, std::size_t maxCharacters);
bool IsDigits(std::string_view text);
/// Converts only ASCII letters.
std::string LowerCase(std::string_view text);

} // namespace services::backend
