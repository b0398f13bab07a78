#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace services::backend {

using Keys = std::vector<std::string>;

/// The keys between the slashes; empty ones don't count. Both throw a `RefusedRequest` for what can't be a path.
Keys KeysOfNode(std::string_view path);
Keys KeysOfFile(std::string_view path);
std::string PathOf(std::span<const std::string> keys);
std::string_view LastKey(std::string_view path);

/// Without control characters and # $ . / [ ].
bool IsKey(std::string_view text);
/// How many characters it has; none unless it is UTF-8.
std::optional<std::size_t> CountCharacters(std::string_view text);
/// UTF-8 without control characters, of at most this many characters.
bool IsPlainText(std::string_view text, std::size_t maxCharacters);
bool IsDigits(std::string_view text);
/// Of ASCII letters only, like the names.
std::string LowerCase(std::string_view text);

} // namespace services::backend
