/*
 * Looks up which asset stands in for another in this player's experiments. `Load` parses the table
 * from the databases bundle into the one static instance, and `GetOverride` searches it, comparing
 * each entry with the player's current value for that experiment.
 */
#include "game/core/bundles/AssetOverrides.h"

#include "engine/core/Fields.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"

#include <algorithm>
#include <filesystem>

void AssetOverride::Describe(engine::Fields& f) {
    f("experimentName", experimentName)("variant", variant);
    f("assetPathToOverride", assetPathToOverride)("overrideAsset", overrideAsset);
}
void TestedAssetOverrides::Describe(engine::Fields& f) { f("activeTests", activeTests); }

const AssetOverride* TestedAssetOverrides::GetOverride(const std::string& asset) const {
    const auto found = std::find_if(activeTests.begin(), activeTests.end(), [&](const AssetOverride& each) {
        // The path counts only by its stem, so "Data/arena.json" matches the asset "arena". The
        // first entry that fits wins.
        return std::filesystem::path(each.assetPathToOverride).stem() == asset &&
               NbGameManager::GetExperimentValue(each.experimentName) == each.variant;
    });
    return found != activeTests.end() ? &*found : nullptr;
}

void TestedAssetOverrides::Load() {
    const auto text = AssetManager::LoadTextAsset(BundleType::Databases, "TestAssets");
    if (!text) return;
    try {
        // Parsing throws before the assignment, so a broken text leaves the previous table in
        // place.
        Instance() = engine::FromJson<TestedAssetOverrides>(*text);
    } catch (const std::exception& error) {
        engine::Log::Error("[AssetManager] The table of tested assets can't be read: {}", error.what());
    }
}

TestedAssetOverrides& TestedAssetOverrides::Instance() {
    static TestedAssetOverrides table;
    return table;
}
