#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Routine.h"
#include "engine/core/Task.h"
#include "game/core/LoadingStage.h"
#include "game/core/singletons/StrictSingleton.h"
#include "game/core/settings/RemoteSettings.h"

#include <functional>
#include <memory>
#include <vector>

/// How far the published settings have come.
enum class RemoteConfigStatus { NotInit = 0, Failed = 1, Pending = 2, Success = 3 };

/// Answers for the whole run what everybody asks: the time, the settings, the experiments, the connection. It lives on
/// the object that carries the game from the first frame to the open menu (`StartUp`).
class NbGameManager : public StrictSingleton<NbGameManager> {
public:
    // ------------------------------------------------ the game's clock

    /// The time in UTC. All timers of the game compare times from here, never the device's.
    /// Testers can move the calendar by whole days; pass false for what must not follow.
    static engine::DateTime GetUtcNow(bool applyAdvanceDays = true);
    static std::int64_t GetUtcNowTicks(bool applyAdvanceDays = true) { return GetUtcNow(applyAdvanceDays).ticks; }
    /// Whole seconds since 1970.
    static std::int64_t GetUtcNowUnixTimestamp(bool applyAdvanceDays = true);
    inline static std::int32_t advancingDays = 0;

    // ------------------------------------------------ settings

    /// What live operations can tune. The values of the code hold until the published ones are applied.
    inline static RemoteSettings settings;
    inline static RemoteConfigStatus remoteConfigStatus = RemoteConfigStatus::NotInit;
    /// The player's variant of an experiment, by its published name. 0 when there is no such experiment.
    static std::int32_t GetExperimentValue(const std::string& name);
    /// The variants of all experiments in one text, for analytics.
    static std::string Rconfig();

    // ------------------------------------------------ the connection

    /// Ask before an action that needs the internet. Without a connection it raises the event and answers false.
    static bool ConnectionCheck();
    inline static engine::Event<> OnConnectionMissed;
    static void StartConnectionPings();
    static void StopConnectionPings();
    /// The game started without a connection.
    inline static bool IsOfflineMode = false;
    /// Whether it may. Without, the start ends in a screen that asks for one.
    inline static bool allowOfflineMode = true;

    // ------------------------------------------------ this run

    /// Before anybody asks for the time: what the installation remembers of earlier runs is set now.
    inline static engine::Event<> onBegin;
    /// Once a frame, in every scene.
    inline static engine::Event<> onFrame;

    /// The game's version. It reads as one number, which several rules compare.
    inline static std::string AppVersion = "6.0";
    inline static const std::string AppIdentifier = "com.korvane.game";
    /// The language of the device, in English: "German".
    static const std::string& AppLanguage();

    /// The first run of this installation.
    inline static bool IsFirstSession = true;
    inline static LoadingStage currentStage = LoadingStage::GameManagerInit;

    /// Whether this player sees ads at all.
    inline static bool showAds = true;
    /// Free chests are only for owners of the pass.
    inline static bool vipEnabled = false;
    inline static bool (*IsOrganicUser)() = nullptr; ///< Nobody was paid for bringing the player.
    inline static bool (*IsIncentUser)() = nullptr;  ///< The player was paid for installing the game.

    // ------------------------------------------------ work that outlives a scene

    /// The menu opens only once this job has ended, well or not. One that takes too long is told, and left behind.
    static void WaitFor(std::shared_ptr<engine::Task> job) { startJobs.push_back(std::move(job)); }
    inline static std::vector<std::shared_ptr<engine::Task>> startJobs; ///< For `StartUp`.
    static void RunCoroutine(engine::Routine routine) { Instance()->StartRoutine(std::move(routine)); }
    /// Runs the action after this many game seconds.
    static void RunActionIn1Tick(std::function<void()> action, float seconds);

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;
};
