#pragma once

#include <optional>
#include <string>
#include <vector>

/// The content bundles that are stored on this device, by name and hash.
namespace BundleCache {

/// Returns the hashes of all stored versions of a bundle, the newest last.
std::vector<std::string> Versions(const std::string& bundle);
/// Returns nothing if this version isn't stored, or if the content of its file no longer matches the hash.
std::optional<std::string> Read(const std::string& bundle, const std::string& hash);
/// Returns whether the bundle was stored. A failure, such as a full disk, is logged and not thrown: the bundle is
/// already in memory.
bool Store(const std::string& bundle, const std::string& hash, const std::string& bytes);
void RemoveOtherVersions(const std::string& bundle, const std::string& hash);
void ClearCache();

} // namespace BundleCache
