#pragma once

#include <string>
#include <string_view>

/// The encryption of stored files: AES with a 256-bit key in CBC mode. Any thread.
namespace Crypto {

constexpr std::size_t keySize = 32, blockSize = 16;

/// Both throw `std::invalid_argument` when key or start value have the wrong length.
std::string Encrypt(std::string_view text, std::string_view key, std::string_view initialisation);
/// Throws when the bytes weren't made with this key, or are damaged so that it shows.
std::string Decrypt(std::string_view bytes, std::string_view key, std::string_view initialisation);

std::string FromBase64(std::string_view text);
/// A key of the right length from a password of any.
std::string KeyFromPassword(std::string_view password);
std::string RandomBytes(std::size_t count);

} // namespace Crypto
