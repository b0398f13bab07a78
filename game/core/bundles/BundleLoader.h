#pragma once

#include "engine/core/Routine.h"
#include "game/core/singletons/StrictSingleton.h"
#include "game/core/bundles/BundleCatalog.h"
#include "game/core/bundles/BundleType.h"

#include <functional>
#include <memory>
#include <set>

class ContentBundle;

/// Fetches the content bundles while the game starts, and later those that somebody asks for. What comes of it is told
/// by the events of `AssetManager`.
class BundleLoader : public StrictSingleton<BundleLoader> {
public:
    /// Loads what the game needs at its start: the first priority, then the others.
    void Begin() { StartRoutine(Run()); }

    /// Loads a bundle that is fetched only when somebody wants it, and says whether it is there. Without a network it
    /// takes what was fetched before.
    void TryLoadOnDemandBundle(const std::string& name, std::function<void(bool loaded)> done);
    /// Loads one bundle, from the cache or from its host. The player confirms each new attempt.
    engine::Routine DownloadAndCacheAssetBundle(RemoteAssetBundle bundle) { return Load(std::move(bundle), 1, true); }
    bool BundlesLoading() const { return loadsRunning > 0; }

    /// The bundle must be there before the game goes on, whatever the catalog says.
    void SetBundleAsMandatory(const std::string& name) { mandatory.insert(StripBundleSuffix(name)); }
    /// A newer version of a bundle on demand than the one on this device has been published.
    bool OnDemandUpdateAvailable(const std::string& name);

    BundleCatalog catalog;

private:
    engine::Routine Run();
    engine::Routine LoadAtStart();
    engine::Routine FetchManifest();
    engine::Routine LoadInOrder(std::vector<RemoteAssetBundle> bundles, bool firstPriority);
    engine::Routine LoadOffline();
    /// The version that was fetched last. False when it isn't there, or is damaged.
    bool LoadFromCache(const RemoteAssetBundle& bundle);
    engine::Routine LoadOnDemand(RemoteAssetBundle bundle);
    /// Takes older versions of what can't be had, or ends in a screen that says so.
    engine::Routine FillGaps();
    void TakeShippedBundles();

    engine::Routine Load(RemoteAssetBundle bundle, int attempt, bool askBeforeRetry);
    engine::Routine Retry(RemoteAssetBundle bundle, int failedAttempt);
    struct Fetched {
        RemoteAssetBundle bundle;
        std::string hash; ///< For a start without network. Empty when that shall not rely on it.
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
    std::map<std::string, std::vector<std::function<void(bool)>>> wanted; ///< On demand, with those who wait for them.
    /// Events, texts and prices of two versions don't fit together. So those of the first priority are taken all at
    /// once, or, when one can't be had, the last ones serve that this device had whole.
    std::vector<Fetched> firstBundles;
    int loadsRunning = 0;
    bool gaveUp = false; ///< A bundle can't be had. From then on nobody is asked to try again.
    bool firstPriorityTold = false;
};
