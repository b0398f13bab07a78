/*
 * Derives a player's id from a secret by hashing, so the same secret gives the same id.
 */
#include "services/realtime/protocol/Messages.h"

#include <fmt/format.h>
#include <openssl/sha.h>

namespace services::realtime {

std::string UserIdOf(std::string_view secret) {
    unsigned char hash[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(secret.data()), secret.size(), hash);
    const auto hex = [&](int from, int to) { return fmt::format("{:02x}", fmt::join(hash + from, hash + to, "")); };
    // Uses the first 16 of the 32 bytes, grouped like a UUID.
    return fmt::format("{}-{}-{}-{}-{}", hex(0, 4), hex(4, 6), hex(6, 8), hex(8, 10), hex(10, 16));
}

} // namespace services::realtime
