/*
 * Answers questions about the listed bundles and picks the bundle file that an experiment gives
 * the player. The catalog is filled through the `Describe` methods, while the hash of the version
 * on the device lives in the preferences and so outlasts a new catalog. `Find` needs the exact
 * name, whereas `HasRemoteBundle` ignores suffixes on both sides.
 */
#include "game/core/bundles/BundleCatalog.h"

#include "engine/core/Fields.h"
#include "engine/core/Text.h"
#include "engine/platform/Prefs.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/BundleType.h"

#include <algorithm>

void RemoteAssetBundle::Describe(engine::Fields& f) {
    f("name", name)("bundleUri", bundleUri)("requiredAsset", requiredAsset)("version", version);
    f("isOnDemand", isOnDemand)("loadPriority", loadPriority);
    f("variantURIs", variantURIs)("variantHashes", variantHashes);
}
void RemoteAssetBundleData::Describe(engine::Fields& f) {
    f("manifest", manifest)("version", version)("bundles", bundles);
}
// "AndroidBundles" is the list for every platform. The published catalog may contain other lists, for other programs.
void BundleCatalog::Describe(engine::Fields& f) { f("BuildType", buildType)("AndroidBundles", content); }

// The key holds only the bundle's name, so copies of a `RemoteAssetBundle` read and write the same
// entry.
std::string RemoteAssetBundle::Hash() const { return engine::Prefs::GetText("asset-hash-" + name); }
void RemoteAssetBundle::SetHash(const std::string& hash) const { engine::Prefs::SetText("asset-hash-" + name, hash); }

RemoteAssetBundle* BundleCatalog::Find(const std::string& name) {
    const auto found = std::find_if(content.bundles.begin(), content.bundles.end(),
                                    [&](const RemoteAssetBundle& each) { return each.name == name; });
    // The pointer leads into `content.bundles`, so it becomes invalid once the list or the catalog
    // is replaced.
    return found != content.bundles.end() ? &*found : nullptr;
}

bool BundleCatalog::HasRemoteBundle(const std::string& name) const {
    return !name.empty() && std::ranges::any_of(content.bundles, [plain = StripBundleSuffix(name)](const auto& each) {
        return StripBundleSuffix(each.name) == plain;
    });
}

std::int64_t BundleCatalog::CountRemoteBundles(std::string_view text) const {
    // An empty text is part of each name and would otherwise count all bundles.
    if (text.empty()) return 0;
    return std::ranges::count_if(content.bundles,
                                 [&](const auto& each) { return each.name.find(text) != std::string::npos; });
}

std::pair<std::int32_t, std::int32_t> BundleCatalog::GetPriorityRange() const {
    if (content.bundles.empty()) return {99, 99}; // later than any real priority
    const auto [lowest, highest] = std::ranges::minmax(content.bundles, {}, &RemoteAssetBundle::loadPriority);
    return {lowest.loadPriority, highest.loadPriority};
}

std::optional<BundleCatalog::Variant> BundleCatalog::GetVariantInfo(const std::string& name) {
    const RemoteAssetBundle* bundle = buildType == BuildType::TestedSeparate ? Find(name) : nullptr;
    if (bundle == nullptr) return std::nullopt;
    // The keys are tried in sorted order and the first fit wins. "shopTest_1" gives the experiment
    // "shopTest" and the variant 1, which must equal the player's value.
    for (const auto& [key, hash] : bundle->variantHashes) {
        const auto pieces = engine::text::Split(key, '_');
        if (pieces.size() < 2) continue;
        try {
            const auto variant = engine::text::ParseInt(pieces[1]);
            if (NbGameManager::GetExperimentValue(std::string(pieces[0])) != variant) continue;
        } catch (const std::invalid_argument&) {
            continue; // not a number, for example if the experiment's name contains a "_"
        }
        // A key without an address still gives a result, with an empty `uri`. Its hash is enough
        // to find the bundle in the cache.
        const auto uri = bundle->variantURIs.find(key);
        return Variant{uri != bundle->variantURIs.end() ? uri->second : std::string(), hash};
    }
    return std::nullopt;
}
