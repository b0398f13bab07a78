#pragma once

#include <filesystem>
#include <string>

namespace server {

/// The certificate that the server shows to games. They recognize it by its fingerprint, so it can be self-signed. It
/// may also be replaced with one from an authority.
struct Certificate {
    std::filesystem::path file, keyFile;
    std::string fingerprint;

    /// Returns the certificate in this folder, or creates it if there is none. Throws if that fails.
    static Certificate In(const std::filesystem::path& folder);
};

} // namespace server
