#pragma once

#include <string>
#include <string_view>

namespace services::backend {

std::string Hex(std::string_view bytes);
/// So many bytes that nobody can guess, in twice as many hexadecimal digits.
std::string RandomHex(std::size_t bytes);
/// SHA-256 in hexadecimal digits: all that is kept of a token.
std::string HashOf(std::string_view secret);

} // namespace services::backend
