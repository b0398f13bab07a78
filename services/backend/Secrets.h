#pragma once

#include <string>
#include <string_view>

namespace services::backend {

std::string Hex(std::string_view bytes);
/// Returns `bytes` unpredictable bytes as hexadecimal digits, two for each byte.
std::string RandomHex(std::size_t bytes);
/// Returns the SHA-256 hash in hexadecimal digits. The backend stores only this hash of a token.
std::string HashOf(std::string_view secret);

} // namespace services::backend
