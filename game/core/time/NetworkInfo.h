#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Routine.h"
#include "game/core/singletons/Singleton.h"

#include <string_view>
#include <vector>

/// Checks whether the internet can be reached, and gets the time from there.
class NetworkInfo : public Singleton<NetworkInfo> {
public:
    /// Returns the game's time in UTC. Use `NbGameManager::GetUtcNow` instead, which testers can shift.
    static engine::DateTime GetUtcTime();
    /// Returns whether the clock has been set, from the network or, if that failed, from the device. Always true if
    /// live operations have chosen the device's clock.
    static bool IsTimeKnown();
    /// Returns false while the device's time is used only because no server has answered.
    static bool IsTimeConfirmed();
    /// Returns the seconds since the game started, or since the clock was first set.
    static double TimeSinceStartup();

    static bool InternetReachable();
    /// Returns a sum of error codes: 1000 for no web, 100000 for no time, and 1000000 for no network.
    static int GetErrorCode();
    static int GetNetworkType(); ///< 0: none, 1: Wi-Fi, 2: mobile data.

    /// Starts to fetch the time, and to ping the addresses in the deployment's settings.
    void StartChecks();
    /// Stops the pings. The time is still kept up to date.
    void StopChecks() { measuring.Stop(); }

    /// If true, logs times, pings and connection errors. For testers.
    inline static bool printDebugLogs = false;

    /// Returns the mean ping to the addresses in milliseconds, or -1 if none answers.
    static int GetPing();
    static bool IPv4Success() { return Answers(0); }
    static bool IPv6Success() { return Answers(1); }

    void OnAppPause(bool paused) override { refetch |= !paused; }
    void OnAppFocus(bool focused) override { refetch |= focused; }

private:
    static int Errors();
    static bool Answers(std::size_t target);

    engine::Routine KeepTime();
    engine::Routine FetchTime();
    engine::Routine Measure(std::vector<std::string> addresses);
    /// Sets the clock, unless the time is impossible. Returns whether it was set.
    static bool Take(engine::DateTime utcNow, std::string_view source);

    engine::RoutineHandle keepingTime, measuring;
    bool refetch = false;
    bool fetched = false; ///< Whether the last attempt got a time from the network.
};
