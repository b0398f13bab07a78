#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// An asset that players in one variant of an experiment get in place of another.
struct AssetOverride {
    std::string experimentName;
    std::int32_t variant = 0;
    std::string assetPathToOverride; ///< Its file name without the ending is the asset that is replaced.
    std::string overrideAsset;       ///< The asset to take, as "bundle/asset".
    void Describe(engine::Fields& f);
};

/// The table of all overrides. It travels in the databases bundle under the name "TestAssets".
struct TestedAssetOverrides {
    std::vector<AssetOverride> activeTests;
    void Describe(engine::Fields& f);

    /// What replaces this asset for the player, if anything does.
    const AssetOverride* GetOverride(const std::string& asset) const;

    /// Takes the table from the loaded bundles. Only a catalog that says so has overrides in them.
    static void Load();
    /// The table in force; an empty one until then.
    static TestedAssetOverrides& Instance();
};
