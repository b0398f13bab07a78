#include "services/backend/Secrets.h"

#include <openssl/rand.h>
#include <openssl/sha.h>
#include <stdexcept>

namespace services::backend {

std::string Hex(std::string_view bytes) {
    constexpr const char* digits = "0123456789abcdef";
    std::string hex;
    for (const unsigned char byte : bytes) hex += {digits[byte >> 4], digits[byte & 15]};
    return hex;
}

std::string RandomHex(std::size_t bytes) {
    std::string random(bytes, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(random.data()), static_cast<int>(bytes)) != 1)
        throw std::runtime_error("The system can't provide random numbers");
    return Hex(random);
}

std::string HashOf(std::string_view secret) {
    std::string hash(SHA256_DIGEST_LENGTH, '\0');
    SHA256(reinterpret_cast<const unsigned char*>(secret.data()), secret.size(),
           reinterpret_cast<unsigned char*>(hash.data()));
    return Hex(hash);
}

} // namespace services::backend
