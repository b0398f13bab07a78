/*
 * Keeps bundles as files named bundle/hash under the cache folder, so several versions of a bundle
 * can lie side by side. The file name is also the checksum: `Read` hashes the content again and
 * deletes a file that doesn't match. `Read` and `Store` refuse names that fail `IsPlain`.
 */
#include "game/core/bundles/BundleCache.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "game/core/bundles/ContentBundle.h"

#include <algorithm>
#include <filesystem>

namespace fs = std::filesystem;

namespace {

fs::path Folder() { return engine::Folders::Cache() / "bundles"; }

/// Names and hashes come from a published text, so only letters, digits, "_" and "-" may get into a path.
bool IsPlain(const std::string& name) {
    // An empty name fails too, since the path would then point to the folder itself. The dot isn't
    // allowed, which rules out "..".
    return !name.empty() && std::all_of(name.begin(), name.end(),
                                        [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
}

} // namespace

std::vector<std::string> BundleCache::Versions(const std::string& bundle) {
    std::vector<std::pair<std::int64_t, std::string>> found;
    // With an error code, a bundle that has no folder yet gives an empty list instead of an
    // exception.
    std::error_code none;
    if (IsPlain(bundle))
        for (const auto& entry : fs::directory_iterator(Folder() / bundle, none))
            if (IsPlain(entry.path().filename().string()))
                found.emplace_back(engine::WrittenAtUtcTicks(entry.path()), entry.path().filename().string());
    std::sort(found.begin(), found.end());
    std::vector<std::string> hashes;
    for (auto& [written, hash] : found) hashes.push_back(std::move(hash));
    return hashes;
}

std::optional<std::string> BundleCache::Read(const std::string& bundle, const std::string& hash) {
    if (!IsPlain(bundle) || !IsPlain(hash)) return std::nullopt;
    const fs::path path = Folder() / bundle / hash;
    engine::FileContent file = engine::ReadFile(path);
    if (!file) return std::nullopt;
    if (ContentBundle::Hash(file.bytes) == hash) return std::move(file.bytes);
    engine::Log::Warning("[AssetManager] The cached bundle {} is damaged and will be fetched again.", bundle);
    std::error_code ignored;
    fs::remove(path, ignored);
    return std::nullopt;
}

bool BundleCache::Store(const std::string& bundle, const std::string& hash, const std::string& bytes) {
    if (!IsPlain(bundle) || !IsPlain(hash)) return false;
    try {
        engine::WriteFileUnsynced(Folder() / bundle / hash, bytes);
        return true;
    } catch (const std::exception& error) {
        engine::Log::Warning("[AssetManager] The bundle {} can't be cached: {}", bundle, error.what());
        return false;
    }
}

void BundleCache::RemoveOtherVersions(const std::string& bundle, const std::string& hash) {
    std::error_code ignored;
    // If `hash` itself isn't stored, this removes the last copy as well, so call it only when that
    // version is known to be in the cache.
    for (const std::string& version : Versions(bundle))
        if (version != hash) fs::remove(Folder() / bundle / version, ignored);
}

void BundleCache::ClearCache() { fs::remove_all(Folder()); }
