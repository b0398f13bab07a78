#pragma once

#include <filesystem>
#include <string>

namespace server {

/// What the server shows to games. They know it by its fingerprint, so it needs nobody's signature but its own; a
/// certificate from an authority can be put in its place.
struct Certificate {
    std::filesystem::path file, keyFile;
    std::string fingerprint;

    /// The one in this folder, made when there is none. Throws when that fails.
    static Certificate In(const std::filesystem::path& folder);
};

} // namespace server
