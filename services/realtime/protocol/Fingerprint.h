#pragma once

#include <fmt/format.h>
#include <openssl/x509.h>
#include <string>

namespace services::realtime {

/// Returns the SHA-256 hash of a certificate in hexadecimal digits. Games recognize their server by it.
inline std::string Fingerprint(const X509& certificate) {
    unsigned char hash[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    X509_digest(&certificate, EVP_sha256(), hash, &size);
    return fmt::format("{:02x}", fmt::join(hash, hash + size, ""));
}

} // namespace services::realtime
