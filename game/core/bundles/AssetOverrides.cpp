#include "game/core/bundles/AssetOverrides.h"

#include "engine/core/Fields.h"
#include "game/core/NbGameManager.h"

#include <algorithm>
#include <filesystem>

void AssetOverride::Describe(engine::Fields& f) {
    f("experimentName", experimentName)("variant", variant);
    f("assetPathToOverride", assetPathToOverride)("overrideAsset", overrideAsset);
}
void TestedAssetOverrides::Describe(engine::Fields& f) { f("activeTests", activeTests); }

const AssetOverride* TestedAssetOverrides::GetOverride(const std::string& asset) const {
    const auto found = std::find_if(activeTests.begin(), activeTests.end(), [&](const AssetOverride& each) {
        return std::filesystem::path(each.assetPathToOverride).stem() == asset &&
               NbGameManager::GetExperimentValue(each.experimentName) == each.variant;
    });
    return found != activeTests.end() ? &*found : nullptr;
}

TestedAssetOverrides& TestedAssetOverrides::Instance() {
    static TestedAssetOverrides table;
    return table;
}
