#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// An asset that replaces another one for players in one variant of an experiment.
struct AssetOverride {
    std::string experimentName;
    std::int32_t variant = 0;
    std::string assetPathToOverride; ///< The asset to replace. Only its file name counts, without the extension.
    std::string overrideAsset;       ///< The replacement, as "bundle/asset".
    void Describe(engine::Fields& f);
};

/// The table of all overrides. It comes in the databases bundle, as the asset "TestAssets".
struct TestedAssetOverrides {
    std::vector<AssetOverride> activeTests;
    void Describe(engine::Fields& f);

    /// Returns the override that replaces `asset` for this player, or nullptr if there is none.
    const AssetOverride* GetOverride(const std::string& asset) const;

    /// Reads the table from the loaded bundles. Call this only if the catalog's build type is `TestedCombined`.
    static void Load();
    /// Returns the current table, which is empty until `Load` has been called.
    static TestedAssetOverrides& Instance();
};
