#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/BundleLoader.h"
#include "game/core/testers/Option.h"

namespace BundleOptions {
namespace {

std::string bundleName = "emotes";

std::string DescribeContent() {
    const BundleCatalog& catalog = BundleLoader::Instance()->catalog;
    const auto [lowest, highest] = catalog.GetPriorityRange();
    return fmt::format("{}: {} bundles, {} on demand, priorities {} to {}", AssetManager::BundleVersion(),
                       catalog.content.bundles.size(), catalog.CountRemoteBundles(bundleSuffixOnDemand), lowest,
                       highest);
}

std::string DescribeBundle() {
    BundleLoader& loader = *BundleLoader::Instance();
    if (!loader.catalog.HasRemoteBundle(bundleName)) return "not published";
    return std::string(AssetManager::HasLoadedBundle(bundleName) ? "loaded" : "not loaded") +
           (loader.OnDemandUpdateAvailable(bundleName) ? ", to be downloaded" : "");
}

const testers::Option options[] = {
    {"Bundles", "BundleContent", &DescribeContent, {.sort = -1, .needs = &BundleLoader::Available}},
    {"Bundles", "BundleName", &bundleName},
    {"Bundles", "BundleState", &DescribeBundle, {.needs = &BundleLoader::Available}},
};

} // namespace
} // namespace BundleOptions
