#pragma once

#include "engine/core/Routine.h"
#include "game/core/bundles/BundleCatalog.h"
#include "game/core/bundles/BundleType.h"
#include "game/core/singletons/StrictSingleton.h"
#include "services/Service.h"

#include <functional>
#include <memory>
#include <set>

class ContentBundle;

/// Downloads the content bundles during start-up, and on-demand bundles later. Raises `AssetManager`'s events.
class BundleLoader : public StrictSingleton<BundleLoader> {
public:
    /// Loads the bundles for start-up: those of the first priority, then the others.
    void Begin() { StartRoutine(Run()); }

    /// Loads an on-demand bundle, and calls `done` with whether it is available. Offline, the version that was
    /// downloaded last is used.
    void TryLoadOnDemandBundle(const std::string& name, std::function<void(bool loaded)> done);
    /// Loads a bundle from this device or, if necessary, downloads it. If the server can't be reached, the player must
    /// confirm each retry.
    engine::Routine DownloadAndCacheAssetBundle(RemoteAssetBundle bundle) { return Load(std::move(bundle), 1, true); }
    bool BundlesLoading() const { return loadsRunning > 0; }

    /// Makes start-up wait for this bundle, whatever the catalog says.
    void SetBundleAsMandatory(const std::string& name) { mandatory.insert(StripBundleSuffix(name)); }
    /// Returns whether this device hasn't loaded the published version of an on-demand bundle yet.
    bool OnDemandUpdateAvailable(const std::string& name);

    BundleCatalog catalog;

private:
    engine::Routine Run();
    engine::Routine LoadAtStart();
    engine::Routine FetchManifest();
    engine::Routine LoadInOrder(std::vector<RemoteAssetBundle> bundles, bool firstPriority);
    engine::Routine LoadOffline();
    /// Loads the version that was downloaded last. Returns false if it is missing or damaged.
    bool LoadFromCache(const RemoteAssetBundle& bundle);
    engine::Routine LoadOnDemand(RemoteAssetBundle bundle);
    /// Loads older versions, or else the program's own copies, of the bundles that can't be downloaded. If the game may
    /// not start offline, stops at an error screen instead.
    engine::Routine FillGaps();
    void TakeShippedBundles();

    engine::Routine Load(RemoteAssetBundle bundle, int attempt, bool askBeforeRetry);
    engine::Routine Retry(RemoteAssetBundle bundle, int failedAttempt);
    struct Fetched {
        RemoteAssetBundle bundle;
        /// The hash of the version to load when the game is started offline. Empty if the bundle is incomplete or
        /// couldn't be stored.
        std::string hash;
        std::shared_ptr<const ContentBundle> content;
    };
    void Take(const Fetched& fetched);
    void Register(const RemoteAssetBundle& bundle, std::shared_ptr<const ContentBundle> content);
    void SetReady(bool all);

    std::vector<RemoteAssetBundle> Chosen(const std::function<bool(const RemoteAssetBundle&)>& test) const;
    bool IsMandatory(const RemoteAssetBundle& bundle) const {
        return mandatory.contains(StripBundleSuffix(bundle.name));
    }
    std::string GetRemoteHash(const std::string& name);
    void LogTimes(const char* title, double began) const;

    struct LoadTime {
        std::string name;
        double seconds;
        bool cached;
    };
    std::vector<LoadTime> times;
    std::map<std::string, std::string> manifest;                          ///< The hash of each published bundle.
    std::set<std::string> mandatory;                                      ///< Names without suffix.
    std::map<std::string, std::vector<std::function<void(bool)>>> wanted; ///< Callbacks waiting for on-demand bundles.
    /// The first-priority bundles that are ready to be used. Events, texts and prices of different versions don't fit
    /// together, so these bundles all take effect at the same time. If one can't be downloaded, the others are only
    /// used where `FillGaps` has loaded nothing.
    std::vector<Fetched> firstBundles;
    std::map<std::string, services::PendingAnswer<std::string>::weak_type> downloads; ///< The last one of each bundle.
    int loadsRunning = 0;
    /// Set when the manifest or a bundle can't be downloaded. The player is no longer asked to retry then.
    bool gaveUp = false;
    bool firstPriorityTold = false;
};
