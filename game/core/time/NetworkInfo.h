#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Routine.h"
#include "game/core/singletons/Singleton.h"

#include <string_view>
#include <vector>

/// Whether the internet can be used, and what time it is there.
class NetworkInfo : public Singleton<NetworkInfo> {
public:
    /// The game's time in UTC. Ask `NbGameManager::GetUtcNow`, which testers can move.
    static engine::DateTime GetUtcTime();
    /// The network has told the time, or live operations have the game go by the device's.
    static bool IsTimeKnown();
    /// False while it is only the device's, although there is a server that knows better.
    static bool IsTimeConfirmed();
    /// Seconds of the network's clock since it was first told; before that, of the device's since the game started.
    static double TimeSinceStartup();

    static bool InternetReachable();
    /// What is wrong, as decimal digits of 0 and 1: thousands the web, hundred thousands the time, millions the
    /// network.
    static int GetErrorCode();
    static int GetNetworkType(); ///< 0 none, 1 local, 2 carrier.

    /// Begins to ask for the time, and to measure the way to two public addresses.
    void StartChecks();
    /// Ends the measuring; the time goes on.
    void StopChecks() { measuring.Stop(); }

    /// For testers: logs each answer and each change of what is wrong.
    inline static bool printDebugLogs = false;

    /// The mean way to the addresses and back in milliseconds; -1 when none answers.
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
    /// Takes a time, unless no clock can be that wrong.
    static bool Take(engine::DateTime utcNow, std::string_view source);

    engine::RoutineHandle keepingTime, measuring;
    bool refetch = false;
    bool fetched = false; ///< The latest round brought a time.
};
