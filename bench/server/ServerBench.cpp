#include "bench/server/Attackers.h"
#include "bench/server/Crowd.h"
#include "tests/support/RepeatCount.h"
#include "tests/support/RunningServer.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>

using namespace std::chrono_literals;
using SteadyClock = std::chrono::steady_clock;

namespace {

void CountDelays(benchmark::State& state, Crowd& crowd) {
    state.counters["median ms"] = crowd.Delay(0.5);
    state.counters["99 % ms"] = crowd.Delay(0.99);
    state.counters["worst ms"] = crowd.Delay(1);
    state.counters["99 % ms machine"] = crowd.Lateness(0.99);
}

void MatchesOnOneServer(benchmark::State& state) {
    const RunningServer server;
    Crowd crowd(server.address);
    const double megabytesBefore = server.ResidentMegabytes();
    for (int i = 0; i < state.range(0); ++i) crowd.AddMatch(fmt::format("127.0.1.{}", 1 + i % 100));
    crowd.Play(1s);
    crowd.ForgetDelays();
    constexpr auto measured = 8s;
    const double busyBefore = server.ProcessorSeconds();
    for (auto _ : state) crowd.Play(measured);

    CountDelays(state, crowd);
    state.counters["cores"] = (server.ProcessorSeconds() - busyBefore) / measured.count();
    state.counters["kB a connection"] = 1000 * (server.ResidentMegabytes() - megabytesBefore) / (4 * state.range(0));
    state.counters["lost"] = crowd.Lost();
}
BENCHMARK(MatchesOnOneServer)->Arg(1000)->Iterations(1)->Unit(benchmark::kSecond);

/// Returns the milliseconds until the server has accepted a new player, while the crowd continues to play.
double LetNewcomerIn(Crowd& crowd, int number) {
    const auto began = SteadyClock::now();
    const auto newcomer = ScriptedPlayer::Connect(crowd.stage, fmt::format("127.0.9.{}", 1 + number % 250), "newcomer");
    while (!newcomer->isWelcome && !newcomer->isClosed) crowd.stage.io.run_one();
    const std::chrono::duration<double, std::milli> waited = SteadyClock::now() - began;
    const bool gotIn = newcomer->isWelcome;
    newcomer->Close();
    return gotIn ? waited.count() : std::numeric_limits<double>::infinity();
}

/// 100 honest matches, half of them from an address that attackers also use, and a new player twice a second. No match
/// may break, 99 % of their messages must arrive within 20 ms, each new player must get in within a second, and the
/// memory must stop growing. Set KORVANE_SECONDS to run for less than a minute.
void MatchesAmongStrangers(benchmark::State& state, const std::vector<Attackers::Attack>& attacks) {
    // Only set this to a throw-away database, since attackers write to it.
    const char* postgres = std::getenv("KORVANE_BENCH_DATABASE");
    const RunningServer server(
        {.options = {"--connections", "6000"}, .keepsLog = true, .database = postgres != nullptr ? postgres : ""});
    Crowd crowd(server.address);
    constexpr const char* ownAddress = "127.0.0.1";
    for (int i = 0; i < 100; ++i) crowd.AddMatch(i % 2 == 0 ? Attackers::sharedAddress : ownAddress);
    crowd.Play(1s);
    crowd.ForgetDelays();

    const int seconds = RepeatCount("KORVANE_SECONDS", 60);
    const double busyBefore = server.ProcessorSeconds();
    std::deque<Attackers> attackers;
    for (const Attackers::Attack& attack : attacks) attackers.emplace_back(server.address, attack);
    double slowestNewcomer = 0;
    int newcomers = 0;
    for (auto _ : state) {
        const auto began = SteadyClock::now();
        for (int third = 1; third <= 3; ++third) {
            while (SteadyClock::now() < began + 1000ms * seconds * third / 3) {
                crowd.Play(500ms);
                slowestNewcomer = std::max(slowestNewcomer, LetNewcomerIn(crowd, newcomers++));
            }
            state.counters[fmt::format("MB {}/3", third)] = server.ResidentMegabytes();
        }
    }

    CountDelays(state, crowd);
    state.counters["cores"] = (server.ProcessorSeconds() - busyBefore) / seconds;
    state.counters["newcomer ms"] = slowestNewcomer;
    state.counters["log lines/s"] = static_cast<double>(std::ranges::count(server.Log(), '\n')) / seconds;
    state.counters["99 % ms at own address"] = crowd.Delay(0.99, ownAddress);
    state.counters["lost"] = crowd.Lost();
    for (Attackers& each : attackers) {
        const Attackers::Outcome outcome = each.Stop();
        state.counters["victims lost"] += outcome.victimsLost;
        for (const auto& [name, count] : outcome.actions)
            state.counters[name + "/s"] = static_cast<double>(count) / seconds;
    }
}

const bool registeredAttacks = [] {
    const auto add = [](const std::string& name, std::vector<Attackers::Attack> attacks) {
        benchmark::RegisterBenchmark(("MatchesAmongStrangers/" + name).c_str(), &MatchesAmongStrangers, attacks)
            ->Iterations(1)
            ->Unit(benchmark::kSecond);
    };
    add("None", {});
    for (const Attackers::Attack& attack : Attackers::Attacks()) add(attack.name, {attack});
    add("Together", Attackers::Attacks());
    return true;
}();

} // namespace
