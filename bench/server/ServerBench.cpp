#include "services/realtime/protocol/Messages.h"
#include "services/realtime/protocol/TlsChannel.h"
#include "services/realtime/protocol/TwinLine.h"
#include "tests/support/RunningServer.h"

#include <asio/io_context.hpp>
#include <asio/steady_timer.hpp>
#include <benchmark/benchmark.h>
#include <cstring>
#include <sys/resource.h>

using namespace services::realtime;
using namespace std::chrono_literals;
using SteadyClock = std::chrono::steady_clock;

namespace {

/// Scripted players on one thread. Each master tells his guest 300 bytes ten times a second, each guest asks for
/// something every two seconds, all ping, and each is in a hurry every two seconds.
class Crowd {
public:
    explicit Crowd(const std::string& address) : address(address) {}

    /// Returns when both sit in their room.
    void AddMatch() {
        const std::string room = std::to_string(players.size());
        Add(Create{.name = room});
        Add(Join{.name = room});
    }
    void Play(SteadyClock::duration duration) { io.run_for(duration); }

    std::vector<double> delaysMs;
    int lost = 0;

private:
    struct Player {
        asio::steady_timer timer;
        bool isMaster;
        std::shared_ptr<TlsChannel> main, spare;
        TwinLine twin{[this](Line line, std::string_view bytes) { (line == Line::Main ? main : spare)->Send(bytes); }};
        int ticks = 0;
    };

    std::shared_ptr<TlsChannel> Open(Player& player, Line line) {
        const std::size_t colon = address.find(':'), mark = address.find('#');
        asio::ip::tcp::socket socket(io);
        socket.connect(
            {asio::ip::address_v4::loopback(), static_cast<unsigned short>(std::stoi(address.substr(colon + 1)))});
        const auto channel = std::make_shared<TlsChannel>(std::move(socket), tls);
        channel->onClosed = [this](const std::string&) { ++lost; };
        channel->onMessage = [this, &player, line](std::string_view bytes) {
            player.twin.Receive(line, bytes, [&](std::string_view message) { Take(player, message); });
        };
        channel->StartAsClient("", address.substr(mark + 1));
        return channel;
    }

    void Take(Player& player, std::string_view message) {
        if (Is<SpareLine>(message)) (player.spare = Open(player, Line::Spare))->Send(message);
        Unpack<Passed>(message, [&](const Passed& passed) {
            SteadyClock::time_point sent;
            std::memcpy(&sent, passed.bytes.data.data(), sizeof sent);
            delaysMs.push_back(std::chrono::duration<double, std::milli>(SteadyClock::now() - sent).count());
        });
    }

    template <class Request> void Add(const Request& request) {
        Player& player = players.emplace_back(asio::steady_timer(io), request.kind == Kind::Create);
        player.main = Open(player, Line::Main);
        const std::string secret = std::to_string(players.size());
        player.twin.Send(Pack(Hello{protocolVersion, "1", UserIdOf(secret), secret}));
        player.twin.Send(Pack(request));
        while (!player.spare && lost == 0) io.run_one();
        player.timer.expires_after(100us * (players.size() * 37 % 1000)); // not all at once
        Tick(player);
    }

    void Tick(Player& player) {
        player.timer.async_wait([this, &player](asio::error_code error) {
            if (error) return;
            if (++player.ticks % 10 == 0) player.twin.Send(Pack(Ping{}));
            if (player.isMaster || player.ticks % 20 == 0) {
                std::string bytes(player.isMaster ? 300 : 16, 'x');
                const auto now = SteadyClock::now();
                std::memcpy(bytes.data(), &now, sizeof now);
                player.twin.Send(Pack(Pass{Receivers::Others, player.isMaster, false, {bytes}}));
            }
            if (player.ticks % 20 == 0) player.twin.Send(Pack(Hurry{}));
            player.timer.expires_at(player.timer.expiry() + 100ms);
            Tick(player);
        });
    }

    const std::string address;
    asio::io_context io{1};
    asio::ssl::context tls{asio::ssl::context::tls_client};
    std::deque<Player> players;
};

void MatchesOnOneServer(benchmark::State& state) {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);

    const RunningServer server;
    Crowd crowd(server.address);
    for (int i = 0; i < state.range(0); ++i) crowd.AddMatch();
    crowd.Play(1s);
    crowd.delaysMs.clear();
    constexpr auto measured = 8s;
    const double busyBefore = server.ProcessorSeconds();
    for (auto _ : state) crowd.Play(measured);

    std::ranges::sort(crowd.delaysMs);
    state.counters["cores"] = (server.ProcessorSeconds() - busyBefore) / measured.count();
    state.counters["median ms"] = crowd.delaysMs.at(crowd.delaysMs.size() / 2);
    state.counters["99 % ms"] = crowd.delaysMs.at(crowd.delaysMs.size() * 99 / 100);
    state.counters["lost"] = crowd.lost;
}
BENCHMARK(MatchesOnOneServer)->Arg(1000)->Iterations(1)->Unit(benchmark::kSecond);

} // namespace
