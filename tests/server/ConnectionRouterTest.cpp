#include "server/ConnectionRouter.h"
#include "server/OwnAddresses.h"
#include "tests/support/RunningServer.h"
#include "tests/support/ScriptedPlayer.h"

#include <asio/executor_work_guard.hpp>
#include <csignal>
#include <gtest/gtest.h>
#include <pty.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <termios.h>
#include <unistd.h>

using namespace services::realtime;
using asio::ip::make_address;

namespace {

[[nodiscard]] bool RunUntil(asio::io_context& io, const std::function<bool()>& test) {
    const auto busy = asio::make_work_guard(io);
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    for (io.restart(); !test(); io.run_one_for(std::chrono::milliseconds(10)))
        if (std::chrono::steady_clock::now() > end) return false;
    return true;
}

/// Connects a player. Returns nullptr if the server cuts them off.
std::shared_ptr<ScriptedPlayer> ConnectPlayer(ScriptedPlayer::Stage& stage, const std::string& from) {
    const auto player = ScriptedPlayer::Connect(stage, from, "secret");
    EXPECT_TRUE(RunUntil(stage.io, [&] { return player->isWelcome || player->isClosed; }));
    return player->isWelcome ? player : nullptr;
}

} // namespace

TEST(ConnectionRouter, LimitsConnectionsPerAddress) {
    // The server's socket is for IPv6, but these players reach it over IPv4.
    const RunningServer server(
        {.options = {"--listen", "::ffff:127.0.0.1", "--connections", "30", "--per-address", "15"}, .keepsLog = true});
    ScriptedPlayer::Stage stage("127.0.0.1" + server.address.substr(server.address.find("]:") + 1));
    std::vector<std::shared_ptr<ScriptedPlayer>> players;
    const auto fill = [&](const char* from) {
        int count = 0;
        for (; const auto player = ConnectPlayer(stage, from); ++count) players.push_back(player);
        return count;
    };
    EXPECT_EQ(fill("127.0.0.2"), 15);
    EXPECT_EQ(fill("127.0.0.3"), 8);
    EXPECT_EQ(fill("127.0.0.4"), 4);
    EXPECT_EQ(fill("127.0.0.5"), 2);
    EXPECT_EQ(fill("127.0.0.6"), 1);
    EXPECT_EQ(fill("127.0.0.7"), 0);
    EXPECT_TRUE(server.Log().starts_with("Cut off 127.0.0.2: too many connections from this address\n"
                                         "Cut off 127.0.0.3: the server is full\n"))
        << server.Log();

    players.front()->Close();
    EXPECT_TRUE(RunUntil(stage.io, [&] { return ConnectPlayer(stage, "127.0.0.8") != nullptr; }))
        << "a closed connection must free its place";
}

TEST(ConnectionRouter, DropsClientsWithoutHandshake) {
    const RunningServer server({.keepsLog = true});
    ScriptedPlayer::Stage stage(server.address);
    const auto honest = ConnectPlayer(stage, "127.0.0.2");
    honest->Send(Create{});
    honest->Send(Leave{});
    ConnectPlayer(stage, "127.0.0.3")->Send(Welcome{});
    asio::ip::tcp::socket mute = stage.SocketAt("127.0.0.4");
    mute.connect(stage.server);
    bool isDropped = false;
    char byte = 0;
    mute.async_read_some(asio::buffer(&byte, 1), [&](asio::error_code, std::size_t) { isDropped = true; });
    ConnectPlayer(stage, "127.0.0.5")->Close();

    ASSERT_TRUE(RunUntil(stage.io, [&] { return isDropped; }));
    EXPECT_EQ(server.Log(), "Cut off 127.0.0.3: unexpected message\nCut off 127.0.0.4: handshake timed out\n");
    EXPECT_FALSE(honest->isClosed);
}

TEST(ConnectionRouter, WorksWithoutReadableOutput) {
    const auto program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("korvane-server");
    const auto folder = std::filesystem::temp_directory_path() / ("korvane-mute-" + std::to_string(getpid()));
    const std::string fingerprint = server::Certificate::In(folder).fingerprint;
    int terminal = 0, paused = 0;
    ASSERT_EQ(openpty(&terminal, &paused, nullptr, nullptr, nullptr), 0);
    tcflow(paused, TCOOFF); // stops the terminal's output, as Ctrl+S does
    for (const std::string& output :
         {std::string(">&-"), std::string(">/dev/full"), ">" + std::string(ttyname(paused)) + " 2>&1"}) {
        asio::io_context io;
        const auto port =
            std::to_string(asio::ip::tcp::acceptor(io, {make_address("127.0.0.1"), 0}).local_endpoint().port());
        const std::string command = "exec " + program.string() + " --listen 127.0.0.1 --port " + port + " --data " +
                                    folder.string() + ' ' + output;
        const pid_t process = fork();
        if (process == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            _exit(execl("/bin/sh", "sh", "-c", command.c_str(), nullptr));
        }
        ScriptedPlayer::Stage stage("127.0.0.1:" + port + '#' + fingerprint);
        std::shared_ptr<ScriptedPlayer> intruder;
        ASSERT_TRUE(RunUntil(stage.io, [&] { return (intruder = ConnectPlayer(stage, "127.0.0.2")) != nullptr; }))
            << output;
        intruder->Send(Welcome{}); // not allowed from a client, so the server logs it
        EXPECT_TRUE(RunUntil(stage.io, [&] { return intruder->isClosed; })) << output;
        EXPECT_TRUE(ConnectPlayer(stage, "127.0.0.2")) << output;
        kill(process, SIGTERM);
        int status = -1;
        waitpid(process, &status, 0);
        EXPECT_EQ(status, 0) << output;
    }
    std::filesystem::remove_all(folder);
}

TEST(Certificate, InterruptedCreationIsRepeated) {
    const auto folder = std::filesystem::temp_directory_path() / ("korvane-half-" + std::to_string(getpid()));
    const pid_t process = fork();
    if (process == 0) {
        constexpr rlimit keyOnly{300, 300}; // in bytes: the system kills the process while it writes the certificate
        setrlimit(RLIMIT_FSIZE, &keyOnly);
        std::signal(SIGXFSZ, SIG_DFL); // it may be ignored here, as SIGHUP is under `nohup`
        server::Certificate::In(folder);
        _exit(0);
    }
    int status = 0;
    waitpid(process, &status, 0);
    EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGXFSZ);
    EXPECT_NO_THROW(server::Certificate::In(folder));
    std::filesystem::remove_all(folder);
}

TEST(ConnectionRouter, RoutesByServiceName) {
    const auto folder = std::filesystem::temp_directory_path() / ("korvane-gate-" + std::to_string(getpid()));
    const auto certificate = server::Certificate::In(folder);
    asio::io_context io;
    FairScheduler scheduler(io);
    server::ConnectionRouter router({asio::ip::address_v4::loopback(), 0}, certificate, {}, [](const std::string&) {});
    std::filesystem::remove_all(folder);
    for (const std::string name : {"first", "second"}) {
        router.Route(name, scheduler, [name](std::shared_ptr<TlsChannel> channel, AddressId) {
            channel->longestMessage = 1'000'000;
            channel->onClosed = [](const std::string&) {};
            channel->onMessage = [name, own = channel.get()](std::string_view message) {
                own->Send(name + ' ' + std::to_string(message.size()));
            };
        });
    }
    router.Open();

    asio::ssl::context tls(asio::ssl::context::tls_client);
    const std::pair<const char*, const char*> cases[] = {
        {"second", "second 900000"}, {"first", "first 900000"}, {"", "first 900000"}, {"third", "closed"}};
    for (const auto& [asked, expected] : cases) {
        asio::ip::tcp::socket socket(io);
        socket.connect({asio::ip::address_v4::loopback(), router.Port()});
        const auto channel = std::make_shared<TlsChannel>(std::move(socket), tls);
        std::string answer;
        channel->onMessage = [&](std::string_view message) { answer = message; };
        channel->onClosed = [&](const std::string&) { answer = "closed"; };
        channel->maxUnsent = 1'000'000;
        channel->StartAsClient("", certificate.fingerprint, asked);
        channel->Send(std::string(900'000, 'x'));
        ASSERT_TRUE(RunUntil(io, [&] { return !answer.empty(); }));
        EXPECT_EQ(answer, expected);
    }
}

TEST(ConnectionRouter, CountsHouseholdAsOneAddress) {
    const auto id = [](const char* text) { return server::IdOf(make_address(text)); };
    EXPECT_EQ(id("2001:db8:1:2::1"), id("2001:db8:1:ffff::9"));
    EXPECT_NE(id("2001:db8:1:2::1"), id("2001:db8:2:2::1"));
    EXPECT_EQ(id("::ffff:192.0.2.1"), id("192.0.2.1"));
    EXPECT_NE(id("::ffff:192.0.2.1"), id("::ffff:192.0.2.2"));
}

TEST(FairScheduler, SmallRequestsPassFloods) {
    asio::io_context io;
    double time = 0;
    FairScheduler scheduler(io, [&] { return time; });
    constexpr AddressId crowded = 1, other = 2;
    std::string served;
    std::deque<FairScheduler::Account> accounts;
    const auto ask = [&](AddressId address, char name, double seconds, int steps) {
        scheduler.Wait(accounts.emplace_back(address), [&, name, seconds, steps]() mutable {
            scheduler.Afterwards([&time, seconds] { time += seconds; });
            served += name;
            return --steps > 0;
        });
    };
    for (int i = 0; i < 100; ++i) ask(crowded, '.', 0.001, 5);
    while (served.size() < 150) io.run_one();

    served.clear();
    ask(other, 'o', 0.00001, 50);
    ask(crowded, 'n', 0.00001, 1);
    io.run();
    EXPECT_LT(served.rfind('o'), 53u) << "the scheduler must share time, not turns";
    EXPECT_LE(std::ranges::count(served.substr(0, served.find('n')), '.'), 50) << "a neighbour waits one round at most";
    EXPECT_EQ(std::ranges::count(served, '.'), 350);
}

TEST(FairScheduler, MatchesGetMoreTimeThanFloods) {
    asio::io_context io;
    double time = 0;
    FairScheduler scheduler(io, [&] { return time; });
    std::deque<FairScheduler::Account> accounts;
    std::array<int, 2> steps{};
    const auto flood = [&](AddressId address, bool isUrgent) {
        scheduler.Wait(accounts.emplace_back(address, isUrgent), [&, isUrgent] {
            time += 0.0001;
            ++steps[isUrgent];
            return true;
        });
    };
    for (AddressId address = 0; address < 25; ++address) flood(address, false);
    for (int i = 0; i < 50; ++i) flood(0, true);
    while (time < 1) io.run_one();
    EXPECT_NEAR(steps[true], 8000, 100);
    EXPECT_NEAR(steps[false], 2000, 100) << "strangers must get their share";
}

TEST(CutOffLog, LimitsLinesAndCountsTheRest) {
    std::vector<std::string> lines;
    server::CutOffLog log([&](const std::string& line) { lines.push_back(line); });
    for (int i = 0; i < 10'000; ++i) log.Report("192.0.2.1", "flooding", i / 1000.);
    EXPECT_NEAR(lines.size(), 33, 2);
    EXPECT_EQ(lines.front(), "Cut off 192.0.2.1: flooding");
    EXPECT_TRUE(lines.back().starts_with("Cut off 192.0.2.1: flooding (and 33")) << lines.back();
}

TEST(OwnAddresses, ComeBeforeMachineName) {
    const std::vector ofMachine{make_address("127.0.0.1"), make_address("192.0.2.7"), make_address("fe80::1"),
                                make_address("2001:db8::7")};
    const auto hosts = [&](const char* listening) {
        return server::OwnAddresses::Hosts(make_address(listening), ofMachine, "attic");
    };
    using Hosts = std::vector<std::string>;
    EXPECT_EQ(hosts("0.0.0.0"), (Hosts{"192.0.2.7", "attic", "127.0.0.1"}));
    EXPECT_EQ(hosts("::"), (Hosts{"192.0.2.7", "[2001:db8::7]", "attic", "127.0.0.1"}));
    EXPECT_EQ(ServerAddress(hosts("2001:db8::7").at(0) + ":7531#ab").host, "2001:db8::7");
    EXPECT_EQ(std::ranges::count(server::OwnAddresses::OfMachine(), make_address("127.0.0.1")), 1);
}
