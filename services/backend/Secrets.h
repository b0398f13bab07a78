#pragma once

#include <string>
#include <string_view>

namespace services::backend {

std::string Hex(std::string_view bytes);
/// Returns this many unpredictable bytes in twice as many hexadecimal digits.
std::string RandomHex(std::size_t bytes);
/// Returns the SHA-256 hash in hexadecimal digits. It is all that is stored of a token.
std::string HashOf(std::string_view secret);

} // namespace services::backend
