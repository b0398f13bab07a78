// To measure PostgreSQL as well, start it first:
//
//     tests/services/backend/postgres.sh start "$PWD/build/release/bin/test-postgres"

#include "bench/server/CloudScript.h"
#include "bench/server/Crowd.h"
#include "services/backend/RateLimiter.h"
#include "services/backend/tree/JsonText.h"
#include "services/backend/tree/Tree.h"
#include "tests/services/backend/TestDatabase.h"
#include "tests/support/CloudPlayer.h"
#include "tests/support/RepeatCount.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>
#include <random>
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

/// Players with an anonymous account, a name and five friends whose status they follow. Every 15 seconds, each player
/// reads their three social nodes and reports that they are online. One player in ten reads the nodes every 2 seconds.
/// Every five minutes, all upload their saves and their leaderboard entry.
class Population {
public:
    Population(const std::string& serversAddress, int count) : stage(serversAddress) {
        constexpr int arrivingAtOnce = 200;
        for (int i = 0; i < count; ++i) {
            Arrive(members.emplace_back(stage, i), count);
            while (i + 1 - arrived > (i + 1 < count ? arrivingAtOnce : 0) && failed == 0) stage.io.run_one();
        }
    }

    void Play(CloudClock::duration duration) { stage.io.run_for(duration); }
    int Lost() const {
        return static_cast<int>(
            std::ranges::count_if(members, [](const Member& each) { return each.script.isClosed; }));
    }

    std::vector<double> answerMs;
    int failed = 0;

private:
    struct Member {
        Member(ScriptedPlayer::Stage& stage, int number)
            : number(number), script(stage, fmt::format("127.1.{}.1", number % 200)), timer(stage.io) {}
        int number;
        CloudScript script;
        asio::steady_timer timer;
        std::string id = IdOf(number), name = fmt::format("player{}", number), account;
        int seconds = number * 7;
    };
    static std::string SecretOf(int number) { return fmt::format("member{}", number); }
    static std::string IdOf(int number) { return services::realtime::UserIdOf(SecretOf(number)); }

    void Ask(Member& member, cloud::Question question, CloudScript::Handler then = {}) {
        member.script.Ask(std::move(question), [this, then, asked = CloudClock::now()](const cloud::Reply& reply) {
            answerMs.push_back(MsSince(asked));
            if (!reply) ++failed;
            else if (then) then(reply);
        });
    }

    void Arrive(Member& member, int count) {
        Ask(member, cloud::Introduce{SecretOf(member.number)});
        Ask(member, cloud::SignInTo{cloud::SignInTo::By::Nothing}, [this, &member, count](const cloud::Reply& user) {
            member.account = *cloud::json::AsString(cloud::json::Find(user.text, "id"));
            const auto profile = fmt::format(R"({{"Nickname":"{}","PhotonUserId":"{}"}})", member.name, member.id);
            Ask(member, services::Database::Changes().Set("nicknames/" + member.name, profile).request);
            member.script.Ask(cloud::Listen{"inbox/" + member.id});
            for (int i = 1; i <= 5; ++i)
                member.script.Ask(cloud::Listen{"socials/" + IdOf((member.number + i) % count) + "/onlineTimestamp"});
            ++arrived;
            member.timer.expires_after(1ms * (chance() % 1000));
            Tick(member);
        });
    }

    void Tick(Member& member) {
        member.timer.async_wait([this, &member](asio::error_code error) {
            if (error) return;
            const int second = ++member.seconds;
            const std::string socials = "socials/" + member.id;
            if (second % (member.number % 10 == 0 ? 2 : 15) == 0)
                for (const char* node : {"/friendRequests", "/rejectedRequests", "/incomingMessages"})
                    Ask(member, cloud::Read{{{cloud::Place::Kind::Node, socials + node}}});
            if (second % 15 == 0)
                Ask(member,
                    services::Database::Changes().Set(socials + "/onlineTimestamp", std::to_string(second)).request);
            if (second % 300 == 0) Upload(member);
            member.timer.expires_at(member.timer.expiry() + 1s);
            Tick(member);
        });
    }

    void Upload(Member& member) {
        const std::string saves = "saves/" + member.account + '/';
        services::Database::Changes copy;
        for (const std::string file : {"Save", "Inventory", "Chests", "Deals", "Quests", "Sales", "EmoteDeals"}) {
            std::string record = "{\"version\":0";
            for (int i = 0; i < 150; ++i) record += fmt::format(",\"field{}\":{}", i, chance());
            copy.Set(saves + file, record + '}').Upload(member.account + '/' + file, record);
            copy.Set(saves + "Metadata/Timestamps/" + file, std::to_string(member.seconds));
        }
        Ask(member, copy.request);
        const auto entry = fmt::format(R"({{"nickname":"{}","trophies":{}}})", member.name, chance() % 5000);
        Ask(member, services::Database::Changes().Set("pvp/s1/" + member.account, entry).request);
    }

    ScriptedPlayer::Stage stage;
    std::deque<Member> members;
    std::mt19937 chance{1};
    int arrived = 0;
};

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
BENCHMARK(CloudChangesBetweenTwoServers)->Iterations(500)->Unit(benchmark::kMillisecond);

} // namespace
