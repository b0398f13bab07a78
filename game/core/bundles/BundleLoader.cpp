/*
 * Brings the content bundles into memory at start-up and later on demand. `Run` reads the catalog,
 * fetches the manifest of hashes and loads the bundles one after another, the first-priority ones
 * before the rest. `Load` looks in the cache, among the shipped files and then online, and the
 * hash decides whether a copy is current. Until `SetReady` has announced the first group, results
 * wait in `firstBundles`, so a failed start can still fall back to the older set. `gaveUp` is
 * shared by all loads and ends further retries.
 */
#include "game/core/bundles/BundleLoader.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/platform/Files.h"
#include "engine/platform/Prefs.h"
#include "game/core/BuiltInContent.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/AssetOverrides.h"
#include "game/core/bundles/BundleCache.h"
#include "game/core/bundles/BundleType.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/core/bundles/LoadingProgress.h"
#include "game/core/bundles/StartProblems.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/core/texts/StartText.h"
#include "game/core/utilities/CallService.h"
#include "services/content/ContentHost.h"

#include <algorithm>

using engine::Clock;
using engine::Routine;
using engine::Until;
namespace Log = engine::Log;

static const engine::Registered<BundleLoader> registeredBundleLoader;

namespace {

// Holds for the manifest and for each bundle. `Retry` compares the failed attempt with it, so
// attempts 1 and 2 are repeated and a failed third one gives up.
constexpr int maxAttempts = 3;
constexpr int longestRequest = 60; // in seconds, for one bundle
constexpr int longestManifestRequest = 10;
// Written only after the first group has loaded without giving up. `LoadOffline` uses cached
// bundles only if this entry equals the running program's version.
constexpr const char* lastVersionKey = "LastBundleDownloadVersion";

/// Returns the bundle, or nullptr if the bytes are invalid or don't match the published hash.
std::shared_ptr<const ContentBundle> Open(const std::string& name, const std::string& hash, const std::string& bytes) {
    try {
        // An empty hash skips the check: `TakeShippedBundles` passes one because its copies may be
        // outdated, and `GetRemoteHash` returns one for a bundle that the manifest lacks.
        if (!hash.empty() && ContentBundle::Hash(bytes) != hash)
            throw std::runtime_error("its hash isn't the published one");
        return ContentBundle::Open(bytes);
    } catch (const std::exception& error) {
        Log::Warning("[AssetManager] The bundle {} can't be used: {}", name, error.what());
        return nullptr;
    }
}

/// Reads the published catalog, or the program's own if the published one can't be read or lists no bundles.
BundleCatalog ReadCatalog() {
    const std::string& published = NbGameManager::settings.remoteAssetBundles;
    try {
        const auto catalog = published.empty() ? BundleCatalog() : engine::FromJson<BundleCatalog>(published);
        if (!catalog.content.bundles.empty()) return catalog;
        Log::Warning("[AssetManager] No bundles are published, so the program's own catalog is used.");
    } catch (const std::exception& error) {
        Log::Error("[AssetManager] The catalog of bundles can't be read: {}", error.what());
    }
    return engine::FromJson<BundleCatalog>(engine::Assets::Read(engine::Assets::FindResource("AssetBundles").value()));
}

/// Returns the bundle that came with the program, if it is the published version.
std::optional<std::string> ShippedVersion(const std::string& name, const std::string& hash) {
    engine::FileContent file = engine::ReadFile(BuiltInContent::PackedFolder() / "bundles" / name);
    return file && ContentBundle::Hash(file.bytes) == hash ? std::optional(std::move(file.bytes)) : std::nullopt;
}

/// Returns the newest stored version that contains the required asset, or nullptr.
std::shared_ptr<const ContentBundle> OlderVersionOf(const RemoteAssetBundle& bundle) {
    std::vector<std::string> versions = BundleCache::Versions(bundle.name);
    // `Versions` puts the newest last. The version that has just failed the test may come first,
    // but it's passed over because it lacks the asset here too.
    std::reverse(versions.begin(), versions.end());
    for (const std::string& hash : versions)
        if (const auto bytes = BundleCache::Read(bundle.name, hash))
            if (auto content = Open(bundle.name, hash, *bytes); content && content->Has(bundle.requiredAsset))
                return content;
    return nullptr;
}

void ReportFetchFailure() {
    FirebaseLog::Error("Asset fetch failed");
    StartProblems::Raise(StartProblem::Kind::AssetFetchFailed);
}

} // namespace

// ---------------------------------------------------------------- the start

/// Start-up waits for the result, so every failure must end in `SetReady` or in an error screen.
Routine BundleLoader::Run() {
    try {
        co_await LoadAtStart();
    } catch (const std::exception& error) {
        Log::Error("[AssetManager] Loading the bundles failed: {}", error.what());
        // `co_await` isn't allowed in a handler, so this path can't wait for `FillGaps` and opens
        // the game with the bundles registered so far.
        if (NbGameManager::allowOfflineMode) SetReady(true);
        else ReportFetchFailure();
    }
}

Routine BundleLoader::LoadAtStart() {
    const double began = Clock::SteadySeconds();
    catalog = ReadCatalog();
    if (NbGameManager::IsOfflineMode) {
        co_await LoadOffline();
        TakeShippedBundles();
        SetReady(true);
        co_return;
    }
    co_await FetchManifest();
    // An empty manifest means that all attempts failed. The published hashes are then unknown, so
    // no bundle is downloaded and the start relies on `FillGaps` alone.
    if (manifest.empty()) {
        gaveUp = true;
        co_await FillGaps();
        SetReady(true);
        co_return;
    }

    // This also picks later and on-demand bundles if the cache holds their published version: one
    // with priority 2 is then registered together with the first group.
    const auto isFirst = [this](const RemoteAssetBundle& bundle) {
        if (IsMandatory(bundle) || (!bundle.isOnDemand && bundle.loadPriority == 0)) return true;
        const auto versions = BundleCache::Versions(bundle.name); // bundles on the device need no download
        return std::find(versions.begin(), versions.end(), GetRemoteHash(bundle.name)) != versions.end();
    };
    co_await LoadInOrder(Chosen(isFirst), true);
    // At this point the new bundles are only in `firstBundles`, and the recorded hashes still name
    // the older ones. `FillGaps` can therefore load the older set from the cache, and a new bundle
    // is used below only where no other copy was found. Taking the new ones first would mix
    // versions and delete the older files.
    if (gaveUp) co_await FillGaps();
    else engine::Prefs::SetText(lastVersionKey, NbGameManager::AppVersion);
    for (const Fetched& each : std::exchange(firstBundles, {})) {
        // After giving up, new content is registered without recording its hash, so the older
        // files stay usable for the next offline start.
        if (!gaveUp) Take(each);
        else if (!AssetManager::GetAssetBundle(each.bundle.name)) Register(each.bundle, each.content);
    }
    SetReady(false);

    const bool hadAllSoFar = !gaveUp;
    co_await LoadInOrder(
        Chosen([](const RemoteAssetBundle& each) { return !each.isOnDemand && each.loadPriority > 0; }), false);
    if (gaveUp && hadAllSoFar) co_await FillGaps();
    for (RemoteAssetBundle& bundle : catalog.content.bundles)
        bundle.updateAvailable = bundle.isOnDemand && bundle.Hash() != GetRemoteHash(bundle.name);
    LogTimes("Startup", began);
    SetReady(true);
}

Routine BundleLoader::FetchManifest() {
    for (int attempt = 1; attempt <= maxAttempts && manifest.empty(); ++attempt) {
        const auto file =
            co_await CallService(longestManifestRequest, &services::ContentHost::Get, catalog.content.manifest);
        if (!file) {
            Log::Warning("[AssetManager] The manifest can't be downloaded: {}", file.error);
            continue;
        }
        try {
            const auto bundle = ContentBundle::Open(*file.value);
            manifest =
                engine::FromJson<std::map<std::string, std::string>>(bundle->Read("AssetBundleManifest").value());
        } catch (const std::exception& error) {
            Log::Warning("[AssetManager] The manifest can't be read: {}", error.what());
        }
    }
}

Routine BundleLoader::LoadInOrder(std::vector<RemoteAssetBundle> bundles, bool firstPriority) {
    for (std::size_t i = 0; i < bundles.size(); ++i) {
        const std::vector<std::string> counts = {std::to_string(i), std::to_string(bundles.size())};
        const float barFrom = firstPriority ? 0.4f : 0.7f; // the bar's position when these bundles start to load
        // With 4 bundles in the first group, the third one (i = 2) starts at 0.4 + 0.3 * 2 / 4 =
        // 0.55. In the later group it would start at 0.85.
        LoadingProgress::OnChange(
            barFrom + 0.3f * static_cast<float>(i) / static_cast<float>(bundles.size()),
            firstPriority ? StartText("txtDownloadingAssets", "Downloading assets ({0}/{1})...", counts)
                          : StartText("txtDownloadingMore", "Downloading additional content ({0}/{1})...", counts));
        // The game can do without the later bundles, so their first failure is retried without asking the player.
        co_await Load(bundles[i], 1, firstPriority);
        // First-priority bundles may still wait in `firstBundles`, where listeners couldn't get
        // them; `onP1BundlesLoaded` announces them together.
        if (firstPriority) continue;
        AssetManager::onP2BundleLoaded(BundleTypeOf(bundles[i].name));
        AssetManager::onBundleLoadedByName(bundles[i].name);
    }
}

Routine BundleLoader::LoadOffline() {
    const double began = Clock::SteadySeconds();
    if (engine::Prefs::GetText(lastVersionKey) != NbGameManager::AppVersion) {
        StartProblems::Raise(StartProblem::Kind::OutdatedAssets);
        Log::Warning("[AssetManager] No bundles downloaded for current version {}. Skipping offline bundle loading to "
                     "avoid loading outdated bundles.",
                     NbGameManager::AppVersion);
        co_return;
    }
    for (const RemoteAssetBundle& bundle :
         Chosen([this](const auto& each) { return !each.isOnDemand || IsMandatory(each); })) {
        if (AssetManager::GetAssetBundle(bundle.name)) continue;
        if (!LoadFromCache(bundle)) Log::Warning("We don't appear to have {} downloaded. Skipping.", bundle.name);
        else if (bundle.loadPriority > 0) AssetManager::onP2BundleLoaded(BundleTypeOf(bundle.name));
    }
    LogTimes("Offline Startup", began);
}

bool BundleLoader::LoadFromCache(const RemoteAssetBundle& bundle) {
    const double started = Clock::SteadySeconds();
    // Uses the recorded hash, since no manifest is fetched in offline mode. If none was ever
    // recorded, `Read` refuses the empty hash and this returns false.
    const auto bytes = BundleCache::Read(bundle.name, bundle.Hash());
    const auto content = bytes ? Open(bundle.name, bundle.Hash(), *bytes) : nullptr;
    if (!content) return false;
    times.push_back({bundle.name, Clock::SteadySeconds() - started, true});
    Register(bundle, content);
    return true;
}

Routine BundleLoader::FillGaps() {
    if (!NbGameManager::allowOfflineMode) {
        ReportFetchFailure();
        // The condition never holds, so the caller doesn't get as far as `SetReady` and the game
        // stays behind the error screen.
        co_await Until([] { return false; }); // the error screen's button quits the game
    }
    co_await LoadOffline();
    TakeShippedBundles();
}

/// Loads the program's own copies of bundles that are still missing, since the game has no bots, boards or waves
/// without them. At worst, these copies are outdated.
void BundleLoader::TakeShippedBundles() {
    for (const RemoteAssetBundle& bundle : catalog.content.bundles) {
        if (bundle.isOnDemand || AssetManager::GetAssetBundle(bundle.name)) continue;
        const engine::FileContent file = engine::ReadFile(BuiltInContent::PackedFolder() / "bundles" / bundle.name);
        if (auto content = file ? Open(bundle.name, "", file.bytes) : nullptr) Register(bundle, std::move(content));
    }
}

void BundleLoader::SetReady(bool all) {
    AssetManager::version = catalog.content.version;
    // The overrides come first because handlers of the events below may already ask for assets.
    // The table is read on each call, since the databases bundle may arrive only with the later
    // group.
    if (catalog.buildType == BuildType::TestedCombined) TestedAssetOverrides::Load();
    if (!std::exchange(firstPriorityTold, true)) AssetManager::onP1BundlesLoaded();
    // With `waitForAllBundles`, the call after the first group raises only `onP1BundlesLoaded`,
    // and `ready` stays false until the call with true.
    if (!all && NbGameManager::settings.waitForAllBundles) return;
    AssetManager::ready = true;
    if (all) AssetManager::onAssetBundlesLoaded();
}

// ---------------------------------------------------------------- one bundle

Routine BundleLoader::Load(RemoteAssetBundle bundle, int attempt, bool askBeforeRetry) {
    if (AssetManager::GetAssetBundle(bundle.name)) co_return;
    // The destructor lowers the count on each `co_return` and on exceptions. Retries run nested
    // inside the call that failed, so a bundle on its third attempt counts at least three times:
    // the number shows whether loads are running, not how many bundles.
    const struct Counted {
        int& count;
        explicit Counted(int& count) : count(count) { ++count; }
        ~Counted() { --count; }
    } counted(loadsRunning);

    const auto variant = catalog.GetVariantInfo(bundle.name);
    const std::string hash = GetRemoteHash(bundle.name);
    const double started = Clock::SteadySeconds();
    std::optional<std::string> bytes = BundleCache::Read(bundle.name, hash);
    const bool cached = bytes.has_value();
    if (!cached) bytes = ShippedVersion(bundle.name, hash);
    const bool downloaded = !bytes;
    if (downloaded) {
        // Shared, because the answer may arrive after this call has ended. `take` copies what it
        // needs for the same reason.
        const auto isWaiting = std::make_shared<bool>(true);
        const auto request = [&](services::Callback<std::string> done) {
            const auto take = [=, name = bundle.name](const services::Answer<std::string>& file) {
                done(file);
                // On a slow line, a large bundle can arrive too late for this attempt. Keep it for the next one.
                if (!*isWaiting && file && ContentBundle::Hash(*file.value) == hash)
                    BundleCache::Store(name, hash, *file.value);
            };
            services::ContentHost::Instance().Get(variant ? variant->uri : bundle.bundleUri, take);
        };
        // A second download would only slow down one that is still running.
        services::PendingAnswer<std::string> download = downloads[bundle.name].lock();
        // An unfinished download from an earlier attempt is joined. If a later bundle takes 100
        // seconds, the first wait ends after 60, and the immediate retry gets the same answer
        // after 40 more.
        if (!download || download->has_value()) download = services::Ask<std::string>(request);
        downloads[bundle.name] = download;
        auto file = co_await WaitAtMost(longestRequest, download);
        *isWaiting = false;
        if (!file) {
            Log::Warning("[AssetManager] {} Connection Error: {}", bundle.name, file.error);
            if (gaveUp) co_return; // no more retries in this run
            // The silent retry keeps the attempt number, so it comes on top: a later bundle whose
            // connection keeps failing is tried up to four times, as attempts 1, 1, 2 and 3.
            if (!askBeforeRetry) {
                co_await Load(bundle, attempt, true);
                co_return;
            }
            // Shared, because the problem's callback may outlive this call. The player is asked
            // after the third failure too, but confirming then makes `Retry` give up.
            const auto confirmed = std::make_shared<bool>(false);
            StartProblems::OnProblem(
                {.kind = StartProblem::Kind::DownloadFailed, .retry = [confirmed] { *confirmed = true; }});
            const auto isConfirmed = [confirmed] { return *confirmed; };
            co_await Until(isConfirmed);
            co_await Retry(bundle, attempt);
            co_return;
        }
        bytes = std::move(file.value);
    }

    auto content = Open(bundle.name, hash, *bytes);
    if (!content) {
        co_await Retry(bundle, attempt);
        co_return;
    }
    // False if the disk is full, for example, or if the manifest has no hash for the bundle, as
    // `Store` refuses an empty one.
    const bool stored = cached || BundleCache::Store(bundle.name, hash, *bytes);
    const bool sound = bundle.requiredAsset.empty() || content->Has(bundle.requiredAsset);
    if (!sound) {
        Log::Warning("[AssetManager] The bundle {} lacks {}. Looking for an older version.", bundle.name,
                     bundle.requiredAsset);
        // If no stored version has the asset either, the incomplete bundle is used.
        if (auto older = OlderVersionOf(bundle)) content = std::move(older);
    }
    times.push_back({bundle.name, Clock::SteadySeconds() - started, !downloaded});
    // An empty hash tells `Take` to leave the cache and the recorded hash alone: the new file is
    // incomplete or wasn't stored, so an older one may still be needed.
    const Fetched fetched{bundle, stored && sound ? hash : "", content};
    if (firstPriorityTold) Take(fetched);
    else firstBundles.push_back(fetched);
}

Routine BundleLoader::Retry(RemoteAssetBundle bundle, int failedAttempt) {
    // This holds for all bundles, not just this one: those that follow get a single attempt each,
    // without a question to the player.
    gaveUp |= failedAttempt >= maxAttempts;
    if (!gaveUp) co_await Load(bundle, failedAttempt + 1, true);
}

void BundleLoader::Take(const Fetched& fetched) {
    if (!fetched.hash.empty()) {
        BundleCache::RemoveOtherVersions(fetched.bundle.name, fetched.hash);
        fetched.bundle.SetHash(fetched.hash);
    }
    Register(fetched.bundle, fetched.content);
}

void BundleLoader::Register(const RemoteAssetBundle& bundle, std::shared_ptr<const ContentBundle> content) {
    LoadedBundles::Add(bundle.name, std::move(content));
    // `bundle` can be a copy, so the flag has to be cleared in the catalog's own entry.
    if (RemoteAssetBundle* listed = catalog.Find(bundle.name)) listed->updateAvailable = false;
}

std::string BundleLoader::GetRemoteHash(const std::string& name) {
    if (const auto variant = catalog.GetVariantInfo(name)) return variant->hash;
    const auto found = manifest.find(name);
    return found != manifest.end() ? found->second : std::string();
}

// ---------------------------------------------------------------- on demand

bool BundleLoader::OnDemandUpdateAvailable(const std::string& name) {
    const RemoteAssetBundle* bundle = catalog.Find(StripBundleSuffix(name) + std::string(bundleSuffixOnDemand));
    return bundle != nullptr && bundle->updateAvailable;
}

void BundleLoader::TryLoadOnDemandBundle(const std::string& name, std::function<void(bool)> done) {
    const std::string key = StripBundleSuffix(name) + std::string(bundleSuffixOnDemand);
    const RemoteAssetBundle* bundle = catalog.Find(key);
    if (AssetManager::GetAssetBundle(key)) return done(true);
    const bool mayComeFromCache =
        bundle != nullptr && bundle->isOnDemand && NbGameManager::IsOfflineMode && AssetManager::AssetBundlesReady();
    if (mayComeFromCache && LoadFromCache(*bundle)) return done(true);
    if (!AssetManager::AssetBundlesReady() || NbGameManager::IsOfflineMode || bundle == nullptr ||
        !bundle->isOnDemand) {
        Log::Error("[AssetManager] The bundle {} can't be loaded now, or doesn't exist.", key);
        return done(false);
    }
    auto& waiting = wanted[key];
    waiting.push_back(std::move(done));
    // Only the first caller starts the load; others just join the list. `waiting` mustn't be used
    // after this line, because `LoadOnDemand` removes the entry.
    if (waiting.size() == 1) StartRoutine(LoadOnDemand(*bundle));
}

Routine BundleLoader::LoadOnDemand(RemoteAssetBundle bundle) {
    // `TryLoadOnDemandBundle` gets here only once the bundles are ready, so `firstPriorityTold` is
    // set and `Load` registers the bundle directly.
    co_await Load(bundle, 1, true);
    const bool loaded = AssetManager::GetAssetBundle(bundle.name) != nullptr;
    if (loaded) {
        AssetManager::onOnDemandBundleLoaded(BundleTypeOf(bundle.name));
        AssetManager::onBundleLoadedByName(bundle.name);
    }
    // The entry leaves the map before the calls, so a callback may ask for the same bundle again
    // without changing the list that is being walked. It exists because `Find` matched the bundle
    // by exactly this key.
    const auto waiting = wanted.extract(bundle.name);
    for (const auto& done : waiting.mapped()) done(loaded);
}

// ---------------------------------------------------------------- helpers

std::vector<RemoteAssetBundle> BundleLoader::Chosen(const std::function<bool(const RemoteAssetBundle&)>& test) const {
    // The result holds copies, so routines can suspend without keeping references into the
    // catalog. The order is the catalog's own and isn't sorted by priority.
    std::vector<RemoteAssetBundle> chosen;
    std::copy_if(catalog.content.bundles.begin(), catalog.content.bundles.end(), std::back_inserter(chosen), test);
    return chosen;
}

void BundleLoader::LogTimes(const char* title, double began) const {
    // Sorting a copy leaves `times` in the order of loading.
    std::vector<LoadTime> slowestFirst = times;
    std::stable_sort(slowestFirst.begin(), slowestFirst.end(),
                     [](const LoadTime& a, const LoadTime& b) { return a.seconds > b.seconds; });
    std::string lines = fmt::format("[AssetManager] {}: {:.2f}s", title, Clock::SteadySeconds() - began);
    for (const LoadTime& each : slowestFirst)
        lines +=
            fmt::format("\n  {:<40} {:7.2f}s  [{}]", each.name, each.seconds, each.cached ? "CACHED" : "DOWNLOADED");
    Log::Info("{}", lines);
}
