// To measure PostgreSQL as well, start it first:
//
//     tests/services/backend/postgres.sh start "$PWD/build/release/bin/test-postgres"

#include "bench/server/Crowd.h"
#include "bench/server/Population.h"
#include "services/backend/RateLimiter.h"
#include "services/backend/tree/JsonText.h"
#include "services/backend/tree/Tree.h"
#include "tests/services/backend/TestDatabase.h"
#include "tests/support/CloudPlayer.h"
#include "tests/support/RepeatCount.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>
#include <fstream>
#include <thread>

using namespace std::chrono_literals;

namespace {

namespace cloud = services::backend;
using CloudClock = std::chrono::steady_clock;

double MsSince(CloudClock::time_point then) {
    return std::chrono::duration<double, std::milli>(CloudClock::now() - then).count();
}

double AtShare(std::vector<double> values, double share) {
    std::ranges::sort(values);
    return values.at(static_cast<std::size_t>(share * static_cast<double>(values.size() - 1)));
}

std::unique_ptr<TestDatabase> MakeDatabase(benchmark::State& state, DatabaseKind kind) try {
    return std::make_unique<TestDatabase>(kind);
} catch (const std::exception& error) {
    state.SkipWithError(error.what());
    return nullptr;
}

/// Returns the processor time of PostgreSQL's current processes, except the one that runs this query.
double DatabaseSeconds(const TestDatabase& database) {
    double seconds = 0;
    if (database.kind != DatabaseKind::Postgres) return seconds;
    database.Open()->Run("SELECT pid FROM pg_stat_activity WHERE pid <> pg_backend_pid()", {}, [&](const auto& row) {
        clockid_t clock{};
        timespec used{};
        if (clock_getcpuclockid(static_cast<pid_t>(*row.Number(0)), &clock) == 0 && clock_gettime(clock, &used) == 0)
            seconds += static_cast<double>(used.tv_sec) + static_cast<double>(used.tv_nsec) / 1e9;
    });
    return seconds;
}

/// 10,000 players must need less than one core, while the median delay in 100 matches stays below a millisecond.
void CloudBesideMatches(benchmark::State& state, DatabaseKind kind) {
    const auto database = MakeDatabase(state, kind);
    if (!database) return;
    const auto server = database->StartServer();
    Crowd crowd(server->address);
    Population population(server->address, RepeatCount("KORVANE_PLAYERS", 10'000));
    const int seconds = RepeatCount("KORVANE_SECONDS", 30);
    std::jthread playing([&] {
        population.Play(5s);
        population.answerMs.clear();
        population.Play(1s * seconds);
    });
    const auto measuredFrom = CloudClock::now() + 5s;
    for (int i = 0; i < 100; ++i) crowd.AddMatch("127.0.0.1");
    crowd.Play(measuredFrom - CloudClock::now());
    crowd.ForgetDelays();

    const double serverBefore = server->ProcessorSeconds(), databaseBefore = DatabaseSeconds(*database);
    for (auto _ : state) crowd.Play(1s * seconds);
    state.counters["server cores"] = (server->ProcessorSeconds() - serverBefore) / seconds;
    state.counters["PostgreSQL cores"] = (DatabaseSeconds(*database) - databaseBefore) / seconds;
    playing.join();
    state.counters["match median ms"] = crowd.Delay(0.5);
    state.counters["requests/s"] = static_cast<double>(population.answerMs.size()) / seconds;
    state.counters["answer median ms"] = AtShare(population.answerMs, 0.5);
    state.counters["answer 99 % ms"] = AtShare(population.answerMs, 0.99);
    state.counters["MB"] = server->ResidentMegabytes();
    state.counters["failed"] = population.failed + population.Lost() + crowd.Lost();
}

/// Reads the top 20 of a leaderboard with a million entries, through the rules and the store, but without a socket.
void CloudTopOfAMillion(benchmark::State& state, DatabaseKind kind) {
    const auto database = MakeDatabase(state, kind);
    if (!database) return;
    cloud::Store store(database->Open());
    if (kind == DatabaseKind::Postgres) store.Connection().RunScript("SET statement_timeout = 0");
    store.Transaction({"bench"}, [&] {
        store.Connection().RunScript(R"(
            WITH RECURSIVE players(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM players WHERE n < 1000000)
            INSERT INTO nodes SELECT 'pvp/s1/p' || n, '{"nickname":"p' || n || '"}', 'pvp/s1', n % 100003 * 79 % 9973,
                                     'id' || n, NULL FROM players)");
    });
    cloud::RateLimiter limiter(0);
    cloud::Caller caller{.player = "reader"};
    cloud::Context context{store, limiter, caller, 0};
    std::vector<double> timesMs;
    for (auto _ : state) {
        std::this_thread::sleep_for(12ms);
        const auto began = CloudClock::now();
        store.Transaction({}, [&] {
            state.counters["entries"] =
                std::ssize(cloud::Tree::Serve(context, cloud::ReadLast{"pvp/s1", "trophies", 20}).found);
        });
        state.SetIterationTime(timesMs.emplace_back(MsSince(began)) / 1000);
    }
    state.counters["median ms"] = AtShare(timesMs, 0.5);
}

/// Returns the time for which the machine's processor has been idle, summed over its cores.
double IdleSeconds() {
    std::string name;
    double user = 0, nice = 0, system = 0, idle = 0;
    std::ifstream("/proc/stat") >> name >> user >> nice >> system >> idle;
    return idle / static_cast<double>(sysconf(_SC_CLK_TCK));
}

/// Returns the number of transactions that PostgreSQL has aborted because they waited for each other.
std::int64_t Deadlocks(const TestDatabase& database) {
    std::int64_t count = 0;
    database.Open()->Run("SELECT deadlocks FROM pg_stat_database WHERE datname = current_database()", {},
                         [&](const auto& row) { count = row.Number(0).value(); });
    return count;
}

/// One, two or three servers share a database, and answer as many requests as they can. Each has its own players, who
/// play without pauses and have friends on all servers. Three servers must answer at least twice as many requests as
/// one, unless the machine has no idle cores left.
void CloudOnSeveralServers(benchmark::State& state) {
    const auto database = MakeDatabase(state, DatabaseKind::Postgres);
    if (!database) return;
    const int count = static_cast<int>(state.range(0)), seconds = RepeatCount("KORVANE_SECONDS", 30);
    std::vector<std::unique_ptr<RunningServer>> servers;
    for (int i = 0; i < count; ++i) servers.push_back(database->StartServer());
    std::vector<std::unique_ptr<Population>> populations(count);
    const auto onEachServer = [&](const auto& work) {
        std::vector<std::jthread> threads;
        for (int i = 0; i < count; ++i) threads.emplace_back([&, i] { work(i); });
    };
    onEachServer([&](int i) {
        populations[i] =
            std::make_unique<Population>(servers[i]->address, RepeatCount("KORVANE_PLAYERS", 5000), count, i);
        populations[i]->PlayHurriedly(5s);
        populations[i]->answerMs.clear();
    });

    const double idleBefore = IdleSeconds();
    for (auto _ : state) onEachServer([&](int i) { populations[i]->PlayHurriedly(1s * seconds); });
    state.counters["idle cores"] = (IdleSeconds() - idleBefore) / seconds;
    std::vector<double> answerMs;
    for (const auto& each : populations) {
        answerMs.insert(answerMs.end(), each->answerMs.begin(), each->answerMs.end());
        state.counters["failed"] += each->failed + each->Lost();
    }
    state.counters["requests/s"] = static_cast<double>(answerMs.size()) / seconds;
    state.counters["answer median ms"] = AtShare(answerMs, 0.5);
    state.counters["answer 99 % ms"] = AtShare(answerMs, 0.99);
    state.counters["deadlocks"] = static_cast<double>(Deadlocks(*database));
}

/// Measures the time from a write on one server to a listener on the other. 95 % must be within 50 ms.
void CloudChangesBetweenTwoServers(benchmark::State& state) {
    const auto database = MakeDatabase(state, DatabaseKind::Postgres);
    if (!database) return;
    const auto one = database->StartServer(), other = database->StartServer();
    CloudPlayer writer(services::CloudLink::Open(one->address), "writer");
    CloudPlayer reader(services::CloudLink::Open(other->address), "reader");
    const std::string online = "socials/" + writer.id + "/onlineTimestamp";
    const int listener = reader.Send(cloud::Listen{online});
    reader.Await(listener);
    std::vector<double> delaysMs;
    for (auto _ : state) {
        std::this_thread::sleep_for(1ms * (10 + delaysMs.size() % 10));
        const auto began = CloudClock::now();
        const int write =
            writer.Send(services::Database::Changes().Set(online, std::to_string(delaysMs.size())).request);
        reader.Await(listener);
        delaysMs.push_back(MsSince(began));
        writer.Await(write);
    }
    state.counters["median ms"] = AtShare(delaysMs, 0.5);
    state.counters["95 % ms"] = AtShare(delaysMs, 0.95);
}

BENCHMARK_CAPTURE(CloudBesideMatches, Sqlite, DatabaseKind::Sqlite)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(CloudBesideMatches, Postgres, DatabaseKind::Postgres)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(CloudTopOfAMillion, Sqlite, DatabaseKind::Sqlite)->Iterations(200)->UseManualTime();
BENCHMARK_CAPTURE(CloudTopOfAMillion, Postgres, DatabaseKind::Postgres)->Iterations(200)->UseManualTime();
BENCHMARK(CloudOnSeveralServers)->DenseRange(1, 3)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK(CloudChangesBetweenTwoServers)->Iterations(500)->Unit(benchmark::kMillisecond);

} // namespace
