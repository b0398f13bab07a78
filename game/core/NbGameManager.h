#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Routine.h"
#include "engine/core/Task.h"
#include "game/core/LoadingStage.h"
#include "game/core/settings/RemoteSettings.h"
#include "game/core/singletons/StrictSingleton.h"

#include <functional>
#include <memory>
#include <vector>

/// The progress of fetching and applying the published settings.
enum class RemoteConfigStatus { NotInit = 0, Failed = 1, Pending = 2, Success = 3 };

/// Provides what the whole game needs for the entire run: the time, the settings, the experiments and the state of the
/// connection. It is a component of the same object as `StartUp`.
class NbGameManager : public StrictSingleton<NbGameManager> {
public:
    // ------------------------------------------------ the game's clock

    /// Returns the time in UTC. Use this instead of the device's clock. Testers can shift it by whole days; pass false
    /// to ignore that shift.
    static engine::DateTime GetUtcNow(bool applyAdvanceDays = true);
    static std::int64_t GetUtcNowTicks(bool applyAdvanceDays = true) { return GetUtcNow(applyAdvanceDays).ticks; }
    /// Returns the whole seconds since 1970.
    static std::int64_t GetUtcNowUnixTimestamp(bool applyAdvanceDays = true);
    inline static std::int32_t advancingDays = 0;

    // ------------------------------------------------ settings

    /// Settings that live operations can tune. The defaults in the code apply until published values replace them.
    inline static RemoteSettings settings;
    inline static RemoteConfigStatus remoteConfigStatus = RemoteConfigStatus::NotInit;
    /// Returns the player's variant of an experiment, by its published name. See `Experiments`.
    static std::int32_t GetExperimentValue(const std::string& name);
    /// Returns the variants of all experiments in one string, for analytics. Without published settings, returns
    /// "Offline" or an empty string.
    static std::string Rconfig();

    // ------------------------------------------------ the connection

    /// Returns whether the player may start an action that needs the internet. If not, raises `OnConnectionMissed`.
    static bool ConnectionCheck();
    inline static engine::Event<> OnConnectionMissed;
    static void StartConnectionPings();
    static void StopConnectionPings();
    /// Whether the game was started without a connection, or without the published settings.
    inline static bool IsOfflineMode = false;
    /// Whether the game may start without a connection. If not, start-up ends in a screen that asks for one.
    inline static bool allowOfflineMode = true;

    // ------------------------------------------------ this run

    /// Raised once, when this manager is created. Subscribers restore what this installation stored in earlier runs,
    /// such as the testers' shift of the clock.
    inline static engine::Event<> onBegin;
    /// Raised once per frame.
    inline static engine::Event<> onFrame;

    /// The game's version. It must be a valid number, because several rules compare it.
    inline static std::string AppVersion = "6.0";
    inline static const std::string AppIdentifier = "com.korvane.game";
    /// Returns the device's language by its English name, such as "German".
    static const std::string& AppLanguage();

    /// Whether this is the first run of this installation.
    inline static bool IsFirstSession = true;
    inline static LoadingStage currentStage = LoadingStage::GameManagerInit;

    /// Whether this player may see ads other than rewarded ones.
    inline static bool showAds = true;
    /// Whether the time-limited pass of older versions still exists. Free chests are then only for owners of a pass.
    inline static bool vipEnabled = false;
    inline static bool (*IsOrganicUser)() = nullptr; ///< Returns true unless the pref "ORGANIC_USER" is false.
    inline static bool (*IsIncentUser)() = nullptr;  ///< Returns whether the player was paid for installing.

    // ------------------------------------------------ work that outlives a scene

    /// Keeps the menu closed until this job has succeeded or failed. A job that takes too long is logged, and the menu
    /// opens without it.
    static void WaitFor(std::shared_ptr<engine::Task> job) { startJobs.push_back(std::move(job)); }
    inline static std::vector<std::shared_ptr<engine::Task>> startJobs; ///< The jobs that `StartUp` waits for.
    static void RunCoroutine(engine::Routine routine) { Instance()->StartRoutine(std::move(routine)); }
    /// Runs the action after `seconds` of game time.
    static void RunActionIn1Tick(std::function<void()> action, float seconds);

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;
};
