#pragma once

#include <string>
#include <string_view>

namespace services::backend {

std::string Hex(std::string_view bytes);
/// Returns `bytes` unpredictable bytes as hexadecimal digits, two for each byte.
std::string RandomHex(std::size_t bytes);
/// Returns the SHA-256 hash in hexadecimal digits. Of a token, only this hash is stored.
std::string HashOf(std::string_view secret);

} // namespace services::backend
