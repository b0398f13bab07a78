/*
 * Keeps the loaded bundles in one map from name to shared pointer and serves two kinds of lookup
 * from it. Game code asks for a bundle and an asset, and gets a `Found` that shares ownership of
 * the bundle. The engine asks for file paths instead, through a `BundleFiles` that `Add` registers
 * for each bundle. That source holds only a weak pointer, so it finds nothing once the last owner
 * has let go.
 */
#include "game/core/bundles/LoadedBundles.h"

#include "engine/assets/Assets.h"
#include "game/core/bundles/ContentBundle.h"

#include <map>

namespace {

std::map<std::string, std::shared_ptr<const ContentBundle>>& Bundles() {
    // Never deleted, so that the map is still valid for code that runs during the destruction of
    // static objects.
    static auto* bundles = new std::map<std::string, std::shared_ptr<const ContentBundle>>;
    return *bundles;
}

/// The engine finds pictures and layouts by names such as "Bundles/popups/JoinCommunity".
std::string ResourcePrefix(const std::string& bundle) { return "Bundles/" + bundle + "/"; }

/// Makes the assets of a bundle available to the engine as files, for as long as the bundle is loaded.
class BundleFiles : public engine::AssetSource {
public:
    BundleFiles(std::string name, const std::shared_ptr<const ContentBundle>& bundle)
        : prefixes{"resources/" + ResourcePrefix(name), "layouts/" + ResourcePrefix(name)}, bundle(bundle) {}

    bool Has(const std::string& path) const override { return !AssetAt(path).empty(); }
    std::optional<std::string> Read(const std::string& path) const override {
        const std::string asset = AssetAt(path);
        const auto open = bundle.lock();
        return asset.empty() || !open ? std::nullopt : open->Read(asset);
    }
    std::vector<std::string> List() const override {
        std::vector<std::string> paths;
        if (const auto open = bundle.lock())
            for (const std::string& asset : open->AssetNames()) paths.push_back(prefixes[0] + open->FileName(asset));
        return paths;
    }

private:
    // Turns an engine path back into an asset name, or returns an empty string if the path isn't
    // in this bundle. For a bundle named "popups", "layouts/Bundles/popups/JoinCommunity.xml"
    // leaves "JoinCommunity.xml", and so the asset "JoinCommunity". Comparing with the real file
    // name rejects the same asset with a different ending.
    std::string AssetAt(const std::string& path) const {
        const auto open = bundle.lock();
        for (const std::string& prefix : prefixes) {
            if (!open || !path.starts_with(prefix)) continue;
            const std::string fileName = path.substr(prefix.size());
            const std::string asset = fileName.substr(0, fileName.rfind('.'));
            if (open->FileName(asset) == fileName) return asset;
        }
        return {};
    }

    std::string prefixes[2];
    std::weak_ptr<const ContentBundle> bundle;
};

bool Suits(const std::string& fileName, LoadedBundles::Kind kind) {
    // Only the last ending counts, so "a.json.gz" gives "gz". Without a dot, `npos + 1` wraps to 0
    // and the whole name is compared.
    const std::string ending = fileName.substr(fileName.rfind('.') + 1);
    switch (kind) {
    case LoadedBundles::Kind::Text: return ending == "json" || ending == "xml" || ending == "txt" || ending == "gz";
    case LoadedBundles::Kind::Picture: return ending == "svg" || ending == "png" || ending == "jpg";
    case LoadedBundles::Kind::Layout: return ending == "xml";
    }
    return false;
}

} // namespace

std::string LoadedBundles::Found::ResourceName() const { return ResourcePrefix(bundle->Name()) + asset; }

void LoadedBundles::Add(const std::string& name, std::shared_ptr<const ContentBundle> bundle) {
    // Has to come before the move below, which empties `bundle`. The engine's paths use the
    // bundle's own name, while the map uses `name`, which may differ from it.
    engine::Assets::Add(std::make_shared<BundleFiles>(bundle->Name(), bundle));
    Bundles()[name] = std::move(bundle);
}

// Gives up only the map's share. While a `Found` or another owner still holds the bundle, the
// engine can read its files, too.
void LoadedBundles::Remove(const std::string& name) { Bundles().erase(name); }

std::shared_ptr<const ContentBundle> LoadedBundles::Get(const std::string& name) {
    const auto found = Bundles().find(name);
    return found != Bundles().end() ? found->second : nullptr;
}

LoadedBundles::Found LoadedBundles::FindIn(const std::string& name, const std::string& asset, Kind kind) {
    const auto bundle = Get(name);
    if (!bundle || !bundle->Has(asset) || !Suits(bundle->FileName(asset), kind)) return {};
    return {bundle, asset};
}

LoadedBundles::Found LoadedBundles::Find(const std::string& name, const std::string& asset, Kind kind) {
    const std::string onDemand = name + std::string(bundleSuffixOnDemand);
    // If the on-demand bundle is loaded, it replaces the first-priority one completely, even for assets that it lacks.
    Found found = FindIn(Get(onDemand) ? onDemand : name + std::string(bundleSuffixP1), asset, kind);
    // An asset of the wrong kind counts as missing, so it leads to this second search as well.
    return found ? found : FindIn(name, asset, kind);
}
