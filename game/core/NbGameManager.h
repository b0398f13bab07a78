#pragma once

#include "engine/core/DateTime.h"
#include "game/core/StrictSingleton.h"
#include "game/core/settings/RemoteSettings.h"

/// How far the published settings have come. `Success` is final.
enum class RemoteConfigStatus { NotInit = 0, Failed = 1, Pending = 2, Success = 3 };

/// The boot object: it carries the game from the first frame to the open menu, and then answers for the whole run what
/// everybody asks: the time, the settings, the experiments, the connection.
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
    /// The player's variant of an experiment, by its published name. 0 when there is no such experiment.
    static std::int32_t GetExperimentValue(const std::string& name);
    /// The variants of all experiments in one text, for analytics.
    static std::string Rconfig();

    static RemoteConfigStatus GetRemoteConfigStatus() { return remoteConfigStatus; }

    // ------------------------------------------------ this run

    /// The game's version. It reads as one number, which several rules compare.
    inline static std::string AppVersion = "6.0";
    inline static const std::string AppIdentifier = "com.korvane.game";
    /// The language of the device, in English: "German".
    static const std::string& AppLanguage();

    /// The first run of this installation.
    inline static bool IsFirstSession = true;
    /// The game started without a connection.
    inline static bool IsOfflineMode = false;

private:
    inline static RemoteConfigStatus remoteConfigStatus = RemoteConfigStatus::NotInit;
};
