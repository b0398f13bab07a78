/*
 * Finds texts, pictures and layouts in the loaded bundles and falls back to copies that come with
 * the program. Lookups by bundle type go through `Find`, which tries a tested override first.
 * Texts from JSON files are also checked against the shipped copy, so that a damaged download
 * doesn't replace good data. If required data is missing from both places, saving is blocked and a
 * start problem is raised.
 */
#include "game/core/bundles/AssetManager.h"

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "game/core/BuiltInContent.h"
#include "game/core/Enums.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetOverrides.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/core/bundles/StartProblems.h"
#include "game/core/diagnostics/FirebaseLog.h"

#include <nlohmann/json.hpp>

using LoadedBundles::Kind;

engine::Event<> AssetManager::onP1BundlesLoaded;
engine::Event<> AssetManager::onAssetBundlesLoaded;
engine::Event<BundleType> AssetManager::onP2BundleLoaded;
engine::Event<const std::string&> AssetManager::onBundleLoadedByName;
engine::Event<BundleType> AssetManager::onOnDemandBundleLoaded;

namespace {

LoadedBundles::Found Find(BundleType type, const std::string& asset, Kind kind) {
    if (const AssetOverride* tested = TestedAssetOverrides::Instance().GetOverride(asset)) {
        // The override is written as bundle, slash, asset. Only the first slash separates them:
        // "a/b/c" means the asset "b/c" in the bundle "a". Without a slash, `npos + 1` wraps to 0,
        // so the whole text serves as both names.
        const std::size_t slash = tested->overrideAsset.find('/');
        const auto found =
            LoadedBundles::Find(tested->overrideAsset.substr(0, slash), tested->overrideAsset.substr(slash + 1), kind);
        // An override whose bundle or asset can't be found is passed over, and the normal asset is
        // used.
        if (found) return found;
    }
    return LoadedBundles::Find(GetBundleName(type), asset, kind);
}

/// Returns the published catalog, or the program's own copy if the published one is empty or cut off.
std::string SoundOrShipped(std::string published, const std::string& shippedPath) {
    std::optional<std::string> shipped = engine::Assets::TryRead(shippedPath);
    // Without a shipped copy there is nothing to fall back to, so the published text is returned
    // unchecked. Equal texts skip the parsing.
    if (!shipped || published == *shipped) return published;
    // "{}" is valid JSON, so it needs a test of its own. Text that was cut off fails `accept`,
    // which reports bad syntax without throwing.
    if (engine::text::Trim(published) != "{}" && nlohmann::json::accept(published)) return published;
    FirebaseLog::Warn(fmt::format("The published catalog {} is empty or cut off", shippedPath));
    return std::move(*shipped);
}

} // namespace

std::string AssetManager::BundleVersion() { return ready && !version.empty() ? version : "Undefined"; }

std::shared_ptr<const ContentBundle> AssetManager::GetAssetBundle(const std::string& name) {
    return LoadedBundles::Get(name);
}

// A bundle can be loaded under its plain name or with a suffix. With `onlyOnDemand`, just the
// on-demand form counts. Before the manager is ready, the answer is false even if the bundle is
// there.
bool AssetManager::HasLoadedBundle(const std::string& name, bool onlyOnDemand) {
    if (!ready) return false;
    if (GetAssetBundle(name + std::string(bundleSuffixOnDemand))) return true;
    return !onlyOnDemand && (GetAssetBundle(name) || GetAssetBundle(name + std::string(bundleSuffixP1)));
}

// Reads the bundle from the program's packed folder and registers it by name, so that
// `GetAssetBundle` finds it from then on. A missing file throws, as the caller has asked for
// something that the build should have packed.
std::shared_ptr<const ContentBundle> AssetManager::LoadAssetBundle(const std::string& name) {
    const engine::FileContent file = engine::ReadFile(BuiltInContent::PackedFolder() / "bundles" / name);
    if (!file) throw std::runtime_error("The program comes without the bundle " + name);
    auto bundle = ContentBundle::Open(file.bytes);
    LoadedBundles::Add(name, bundle);
    return bundle;
}
void AssetManager::UnloadAssetBundle(const std::string& name) { LoadedBundles::Remove(name); }

AssetManager::Text AssetManager::LoadTextAsset(BundleType bundle, const std::string& asset) {
    const auto found = Find(bundle, asset, Kind::Text);
    if (!found) return std::nullopt;
    std::string text = found.bundle->Read(found.asset).value();
    // The check goes by the file's name inside the bundle, because `asset` has no extension. Other
    // kinds of text are returned as they are.
    if (!found.bundle->FileName(found.asset).ends_with(".json")) return text;
    return SoundOrShipped(std::move(text), fmt::format("bundles/{}/{}.json", GetBundleName(bundle), asset));
}

engine::Picture AssetManager::LoadSprite(BundleType bundle, const std::string& asset) {
    const auto found = Find(bundle, asset, Kind::Picture);
    return found ? engine::Picture(found.ResourceName()) : engine::Picture();
}

// Unlike `LoadSprite`, this searches the engine's resources and not the bundles. An unknown path
// gives an empty picture.
engine::Picture AssetManager::GetSprite(const std::string& path) {
    return engine::Assets::FindResource(path) ? engine::Picture(path) : engine::Picture();
}

engine::TemplateName AssetManager::LoadTemplate(BundleType bundle, const std::string& asset) {
    const auto found = Find(bundle, asset, Kind::Layout);
    return found ? engine::TemplateName(found.ResourceName()) : engine::TemplateName();
}

AssetManager::Text AssetManager::BuiltInCopy(const std::string& asset) {
    const auto path = engine::Assets::FindResource("Data/" + asset);
    return path ? engine::Assets::TryRead(*path) : std::nullopt;
}

// Tries the bundle, then the built-in copy. The result can still be empty after the failure has
// been raised, so callers must check it.
AssetManager::Text AssetManager::LoadRequired(const std::string& asset) {
    if (Text text = LoadData(asset)) return text;
    engine::Log::Warning(
        "Required asset {} from bundle data failed to load. Attempting fallback from Resources: Data/{}", asset, asset);
    Text text = BuiltInCopy(asset);
    if (!text) HandleCriticalAssetFailure(asset);
    return text;
}

void AssetManager::HandleCriticalAssetFailure(const std::string& asset) {
    engine::Log::Error("CRITICAL ERROR: Required asset {} from bundle data failed to load and fallback also failed!",
                       asset);
    // `std::exchange` sets the flag and returns its old value in one step. The first missing asset
    // blocks saving and raises the problem, and later ones are only logged.
    if (std::exchange(BlockAllSaves, true)) return; // the player has already been told
    StartProblems::Raise(StartProblem::Kind::CriticalAssetMissing, asset);
}

// Unlike `LoadRequired`, this doesn't block saving when both copies are missing. The caller just
// gets an empty result.
AssetManager::Text AssetManager::LoadIapData() {
    Text text = LoadData("IapData");
    return text ? text : BuiltInCopy("IapData");
}

// Builds the asset's name from the parts that are given. Event 1 with unique ID 7 gives
// "SpecialEventAILoadout_Draft_7". A negative event ID gives the plain name, and the unique ID is
// then ignored.
AssetManager::Text AssetManager::LoadSpecialEventLoadout(int eventId, int uniqueId) {
    std::string asset = "SpecialEventAILoadout";
    if (eventId >= 0) {
        std::string name = EventIdString(static_cast<EventID>(eventId));
        // `EventIdString` returns an empty string both for 0 and for values that it doesn't know.
        // The first becomes "NoEvent" and the others their number, so 12 gives
        // "SpecialEventAILoadout_12".
        if (name.empty()) name = eventId == 0 ? "NoEvent" : std::to_string(eventId);
        asset += fmt::format("_{}", name);
        if (uniqueId >= 0) asset += fmt::format("_{}", uniqueId);
    }
    return LoadTextAsset(BundleType::SpecialEvent, asset);
}

AssetManager::Text AssetManager::LoadTutorialList() {
    const int variant = NbGameManager::settings.tutorialList;
    // Variants count from 1. Variant 2 loads "TutorialList2", while 0 or less is passed on as -1
    // and loads "TutorialList".
    return LoadTextAsset(BundleType::Tutorial, Numbered("TutorialList", variant > 0 ? variant : -1));
}

// Only a negative number means "no number". Zero is appended like any other, which is why
// `LoadTutorialList` turns it into -1 first.
std::string AssetManager::Numbered(const std::string& name, int number) {
    return number < 0 ? name : name + std::to_string(number);
}
