#pragma once

#include <optional>
#include <string>
#include <vector>

/// Bundles that this device has fetched before, by name and hash.
namespace BundleCache {

/// The hashes of all versions of a bundle, the newest last.
std::vector<std::string> Versions(const std::string& bundle);
/// None when there is no such version, or when the file no longer has the content that its hash says.
std::optional<std::string> Read(const std::string& bundle, const std::string& hash);
/// Answers whether it is kept. A full disk is logged, not thrown: the bundle is in memory already.
bool Store(const std::string& bundle, const std::string& hash, const std::string& bytes);
void RemoveOtherVersions(const std::string& bundle, const std::string& hash);
void ClearCache();

} // namespace BundleCache
