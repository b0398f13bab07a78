/*
 * Keeps the game's clock set, and reports whether the internet answers. StartChecks starts two
 * routines: KeepTime repeats FetchTime, which asks the cloud and then the servers in the
 * deployment's settings, and Measure writes ping results into `pings`. An accepted time goes
 * through Use into the shared `networkClock`, which GetUtcTime reads. A clock that isn't set can
 * count as a connection error, so InternetReachable depends on the time too. With
 * netInfoDisableWebcheck, the device's clock is used directly and KeepTime idles.
 */
#include "game/core/time/NetworkInfo.h"

#include "engine/core/Log.h"
#include "engine/core/Task.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Deployment.h"
#include "game/core/time/NetworkClock.h"
#include "game/core/utilities/WaitAtMost.h"
#include "services/cloud/CloudApp.h"
#include "services/functions/CloudFunctions.h"
#include "services/network/Network.h"
#include "services/time/NbTime.h"

#include <algorithm>
#include <numeric>

using engine::DateTime;
using engine::Routine;
using engine::Until;
using services::Network;

static const engine::Registered<NetworkInfo> registeredNetworkInfo;

namespace {

constexpr double refetchSeconds = 180;
constexpr float cloudLimit = 5;
constexpr double shortestPause = 5, longestPause = 60; // in seconds, between attempts while every source fails

// Each value is one bit of the mask that Errors returns, so several can be set at once.
enum Error { noNetwork = 64, noTime = 32, noWeb = 8 };

NetworkClock networkClock;
DateTime firstNetworkTime;
bool isConfirmed = false; ///< Whether the time came from the network.
std::vector<int> pings;   // for each address: milliseconds, -1 if it doesn't answer, 0 before the first ping

template <class... Args> void LogForTesters(fmt::format_string<Args...> text, Args&&... args) {
    if (NetworkInfo::printDebugLogs)
        engine::Log::Info("[NetworkInfo] {}", fmt::format(text, std::forward<Args>(args)...));
}

std::string NamesOf(int errors) {
    std::string names;
    for (const auto& [error, name] :
         {std::pair(noNetwork, "NET_UNREACHABLE, "), {noTime, "NO_TIME, "}, {noWeb, "WEBCONN_FAIL, "}})
        if ((errors & error) != 0) names += name;
    return names;
}

void Use(DateTime utcNow, std::string_view source) {
    LogForTesters("Got new time from {}: {}", source, utcNow.ToText());
    // Only the first time is kept, whatever its source, because TimeSinceStartup counts from it.
    // Later corrections move the clock but not this start.
    if (!networkClock.IsSet()) firstNetworkTime = utcNow;
    networkClock.Set(utcNow);
}

bool UsesDeviceClock() { return NbGameManager::settings.netInfoDisableWebcheck; }

} // namespace

// ---------------------------------------------------------------- the connection

bool NetworkInfo::InternetReachable() {
    static int toldErrors = 0;
    const int errors = Errors();
    // Logs only when the errors change. A code of 0 is remembered too, so an error that comes back
    // after a recovery is logged again.
    if (std::exchange(toldErrors, errors) != errors && errors != 0)
        LogForTesters("Connection Check failed with error code: {}.", NamesOf(errors));
    return errors == 0;
}

int NetworkInfo::Errors() {
    int errors = 0;
    if (Network::kind == Network::Kind::None) errors |= noNetwork;
    if (Available() && !IsTimeKnown()) errors |= noTime;
    static bool reachedOnce = false; // from then on, the web counts as reached while a new check is pending
    const bool reached =
        Network::web == Network::Web::Verified || (reachedOnce && Network::web == Network::Web::Pending);
    reachedOnce |= reached;
    if (!reached) errors |= noWeb;
    return errors;
}

int NetworkInfo::GetErrorCode() {
    int digits = 0;
    // Writes the mask's binary digits as a decimal number, highest bit first: noTime and noWeb
    // together are 40, binary 0101000, which gives 101000.
    for (int bit = 64; bit > 0; bit /= 2) digits = digits * 10 + ((Errors() & bit) != 0 ? 1 : 0);
    return digits;
}

int NetworkInfo::GetNetworkType() { return static_cast<int>(Network::kind); }

void NetworkInfo::StartChecks() {
    // Repeated calls must not start a second routine, since both would share `refetch` and
    // `fetched`.
    if (!keepingTime.IsRunning()) keepingTime = StartRoutine(KeepTime());
    const auto addresses = Deployment::List("network/pingAddresses");
    if (!addresses.empty() && !measuring.IsRunning()) measuring = StartRoutine(Measure(addresses));
}

// The list is taken by value, because the routine goes on after StartChecks has returned and its
// own list is gone.
Routine NetworkInfo::Measure(std::vector<std::string> addresses) {
    pings.assign(addresses.size(), 0);
    for (;;) {
        const double cooldown = NbGameManager::settings.pingCooldown;
        // Every ping is started before the first is awaited, so one slow address doesn't delay the
        // start of the others.
        std::vector<engine::TaskOf<int>> tasks;
        for (const std::string& address : addresses)
            tasks.push_back(engine::TaskOf<int>::Run([address, cooldown] { return Network::Ping(address, cooldown); }));
        for (std::size_t i = 0; i < tasks.size(); ++i) {
            const auto isDone = [task = tasks[i]] { return task.IsDone(); };
            co_await Until(isDone);
            // A failed ping becomes -1, which Answers reports as unreachable until a later round
            // succeeds.
            pings[i] = tasks[i].Succeeded() ? tasks[i].Result() : -1;
            if (pings[i] > 0) LogForTesters("Got ping response from {} - {}ms", addresses[i], pings[i]);
            else LogForTesters("Ping to {} timed out.", addresses[i]);
        }
        co_await engine::RealSeconds(cooldown);
    }
}

int NetworkInfo::GetPing() {
    const auto answered = std::count_if(pings.begin(), pings.end(), [](int ping) { return ping > 0; });
    // Failed pings add 0 and aren't counted: 40, -1 and 60 give 100 / 2 = 50.
    const int sum =
        std::accumulate(pings.begin(), pings.end(), 0, [](int all, int ping) { return all + std::max(ping, 0); });
    return answered > 0 ? sum / static_cast<int>(answered) : -1;
}

// An address that isn't configured, or hasn't been pinged yet, counts as answering. Only a failed
// ping says no.
bool NetworkInfo::Answers(std::size_t target) { return target >= pings.size() || pings[target] != -1; }

// ---------------------------------------------------------------- the time

DateTime NetworkInfo::GetUtcTime() {
    return UsesDeviceClock() ? DateTime{engine::Clock::SystemUtcTicks()} : networkClock.Now();
}
bool NetworkInfo::IsTimeKnown() { return UsesDeviceClock() || networkClock.IsSet(); }
bool NetworkInfo::IsTimeConfirmed() { return UsesDeviceClock() || services::CloudApp::IsLocalOnly() || isConfirmed; }

double NetworkInfo::TimeSinceStartup() {
    // Values from before and after the clock is first set have different starting points, so they
    // can't be compared.
    if (UsesDeviceClock() || !networkClock.IsSet()) return engine::Time::Real();
    return networkClock.Now().SecondsSince(firstNetworkTime);
}

bool NetworkInfo::Take(DateTime utcNow, std::string_view source) {
    // Accepts the years 2024 to 2123. A refused time leaves the clock as it was, and FetchTime
    // goes on to its next source.
    if (utcNow.ticks <= 0 || utcNow.Year() < 2024 || utcNow.Year() > 2123) return false;
    Use(utcNow, source);
    return true;
}

Routine NetworkInfo::KeepTime() {
    double pause = shortestPause;
    for (;;) {
        while (UsesDeviceClock()) co_await engine::NextFrame();
        // Cleared before the fetch, not after it, so that a request made while the fetch is
        // running leads to another one right away.
        refetch = false;
        co_await FetchTime();
        if (fetched) {
            pause = shortestPause;
            // After a success, the next fetch waits until the app returns to the front, the
            // device's clocks disagree, or 180 seconds have passed and the internet is reachable.
            co_await Until([this] {
                return refetch || networkClock.IsDoubtful() ||
                       (networkClock.SecondsSinceSet() >= refetchSeconds && InternetReachable());
            });
        } else {
            co_await engine::RealSeconds(pause);
            // Repeated failures wait 5, 10, 20, 40 and then 60 seconds. A success starts again at
            // 5.
            pause = std::min(pause * 2, longestPause);
        }
    }
}

Routine NetworkInfo::FetchTime() {
    const auto millis = co_await WaitAtMost(cloudLimit, services::Ask<std::string>([](auto done) {
                                                services::CloudFunctions::Instance().Get("/api/nowtime", done);
                                            }));
    fetched = false;
    if (millis) {
        // An answer that isn't a number is only logged. `fetched` then stays false, so the servers
        // below are asked.
        try {
            fetched = Take(NbTime::GetTimeFromUtcMillis(engine::text::ParseInt(*millis.value)), "the cloud");
        } catch (const std::invalid_argument& error) {
            engine::Log::Warning("[NetworkInfo] The cloud's time can't be read: {}", error.what());
        }
    }

    struct Source {
        const char* setting;
        DateTime (*ask)(const std::vector<std::string>& servers);
    };
    static constexpr Source sources[] = {{"time/ntpServers", &NbTime::GetTimeFromNtpServer},
                                         {"time/daytimeServers", &NbTime::GetTimeFromNistServer},
                                         {"time/webServers", [](const std::vector<std::string>& servers) {
                                              return NbTime::GetTimeFromHttp(servers[0]);
                                          }}};
    // The sources are asked one after another, until one gives a time that Take accepts.
    for (const Source& source : sources) {
        const auto servers = Deployment::List(source.setting);
        // Skipping empty lists also guarantees that the web source has a first server to use.
        if (fetched || servers.empty()) continue;
        // The functions return their answer directly, so they run in a task while the routine
        // waits frame by frame. The task holds its own copies of the servers and the function.
        const auto task = engine::TaskOf<DateTime>::Run([servers, ask = source.ask] { return ask(servers); });
        const auto isDone = [task] { return task.IsDone(); };
        co_await Until(isDone);
        if (task.Succeeded()) fetched = Take(task.Result(), source.setting);
        else
            engine::Log::Warning("[NetworkInfo] Some issue occurred with {}: {}", source.setting,
                                 task.Untyped()->Error());
    }

    // Without any time, the game would count as offline, so the device's time is used, whatever its year. But that may
    // be hours off: it never replaces a network time that is still reliable, and the network is soon asked again.
    if (fetched) isConfirmed = true;
    else if ((millis || !services::CloudApp::IsLocalOnly()) && (!isConfirmed || networkClock.IsDoubtful())) {
        // Calls Use directly, because Take would refuse a device clock with an impossible year.
        // Setting the clock also ends its doubt, so the time moves on again.
        Use({engine::Clock::SystemUtcTicks()}, "the device");
        // Lets the next failed attempt take the device's time again, in case it has been corrected
        // meanwhile.
        isConfirmed = false;
    }
}
