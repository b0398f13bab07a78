#pragma once

#include <string>
#include <string_view>

/// The encryption of stored files: AES with a 256-bit key in CBC mode. It keeps nothing secret, because the keys come
/// with the game, and only keeps players from changing their progress in a text editor. Thread-safe.
namespace Crypto {

constexpr std::size_t keySize = 32, blockSize = 16;

/// These two throw `std::invalid_argument` if the key or the initialisation vector has the wrong length.
std::string Encrypt(std::string_view text, std::string_view key, std::string_view initialisation);
/// May also throw if the bytes are damaged or were encrypted with another key.
std::string Decrypt(std::string_view bytes, std::string_view key, std::string_view initialisation);

std::string FromBase64(std::string_view text);
/// Returns a key of the right length for a password of any length.
std::string KeyFromPassword(std::string_view password);
std::string RandomBytes(std::size_t count);

} // namespace Crypto
