#pragma once

#include <fmt/format.h>
#include <openssl/x509.h>
#include <string>

namespace services::realtime {

/// SHA-256 of a certificate in hexadecimal digits: what a game knows its server by.
inline std::string Fingerprint(const X509& certificate) {
    unsigned char hash[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    X509_digest(&certificate, EVP_sha256(), hash, &size);
    return fmt::format("{:02x}", fmt::join(hash, hash + size, ""));
}

} // namespace services::realtime
