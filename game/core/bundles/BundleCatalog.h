#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// How the variants of running experiments reach the player.
enum class BuildType {
    Normal = 0,         ///< Not at all.
    TestedSeparate = 1, ///< As bundle files of their own.
    TestedCombined = 2, ///< Inside the ordinary bundles, named by the table of overrides.
};

/// A content bundle as the catalog lists it.
struct RemoteAssetBundle {
    std::string name;
    std::string bundleUri;
    std::string requiredAsset; ///< A download that lacks it is a bad one. Empty: any will do.
    std::string version;
    bool isOnDemand = false;
    std::int32_t loadPriority = 0; ///< 0 loads first; the others follow while the game goes on starting.
    /// By experiment and variant, such as "shopTest_1".
    std::map<std::string, std::string> variantURIs, variantHashes;

    bool updateAvailable = false; ///< Found out while the game runs.

    void Describe(engine::Fields& f);

    /// The version that this device holds, as a hash. Empty when there is none.
    std::string Hash() const;
    void SetHash(const std::string& hash) const;
};

struct RemoteAssetBundleData {
    std::string manifest; ///< Address of the bundle that lists the hashes of all others.
    std::string version = "Undefined";
    std::vector<RemoteAssetBundle> bundles;
    void Describe(engine::Fields& f);
};

/// What content there is and where: the text that live operations publish, or the one that the build made.
class BundleCatalog {
public:
    void Describe(engine::Fields& f);

    BuildType buildType = BuildType::Normal;
    RemoteAssetBundleData content;

    RemoteAssetBundle* Find(const std::string& name);
    /// Whether there is a bundle of this name, with or without a suffix.
    bool HasRemoteBundle(const std::string& name) const;
    /// How many have this in their names.
    std::int64_t CountRemoteBundles(std::string_view text) const;
    /// The lowest and the highest.
    std::pair<std::int32_t, std::int32_t> GetPriorityRange() const;

    struct Variant {
        std::string uri, hash;
    };
    /// The bundle file that an experiment gives this player in place of the ordinary one.
    std::optional<Variant> GetVariantInfo(const std::string& name);
};
