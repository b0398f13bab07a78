#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// Where the content of experiments is stored.
enum class BuildType {
    Normal = 0,         ///< There is no such content.
    TestedSeparate = 1, ///< In separate bundle files.
    TestedCombined = 2, ///< In the regular bundles, listed in the table of overrides.
};

/// A content bundle as the catalog lists it.
struct RemoteAssetBundle {
    std::string name;
    std::string bundleUri;
    /// Optional. If a download lacks this asset, an older version that has it is used instead, if there is one.
    std::string requiredAsset;
    std::string version;
    bool isOnDemand = false;
    std::int32_t loadPriority = 0; ///< Start-up begins with the bundles that have 0.
    /// The keys consist of an experiment and a variant, such as "shopTest_1".
    std::map<std::string, std::string> variantURIs, variantHashes;

    bool updateAvailable = false; ///< Not in the catalog: determined while the game runs.

    void Describe(engine::Fields& f);

    /// Returns the hash of the version that this device has, or an empty string.
    std::string Hash() const;
    void SetHash(const std::string& hash) const;
};

struct RemoteAssetBundleData {
    std::string manifest; ///< The address of the bundle that lists the hashes of all the others.
    std::string version = "Undefined";
    std::vector<RemoteAssetBundle> bundles;
    void Describe(engine::Fields& f);
};

/// Lists the content bundles and their addresses. Live operations publish this catalog; otherwise the one from the
/// build is used.
class BundleCatalog {
public:
    void Describe(engine::Fields& f);

    BuildType buildType = BuildType::Normal;
    RemoteAssetBundleData content;

    RemoteAssetBundle* Find(const std::string& name);
    /// Returns whether there is a bundle with this name, with or without a suffix such as "_p1".
    bool HasRemoteBundle(const std::string& name) const;
    /// Returns the number of bundles whose names contain `text`.
    std::int64_t CountRemoteBundles(std::string_view text) const;
    /// Returns the lowest and the highest load priority.
    std::pair<std::int32_t, std::int32_t> GetPriorityRange() const;

    struct Variant {
        std::string uri, hash;
    };
    /// Returns the bundle file that an experiment gives this player instead of the regular one, or nothing.
    std::optional<Variant> GetVariantInfo(const std::string& name);
};
