// The program behind the services that many players share. Each of them is one class, made here and given to the gate.
#include "server/CloudDatabase.h"
#include "server/CloudServer.h"
#include "server/Commands.h"
#include "server/ConnectionRouter.h"
#include "server/OwnAddresses.h"
#include "server/RoomServer.h"

#include <asio/ip/host_name.hpp>
#include <asio/ip/v6_only.hpp>
#include <asio/signal_set.hpp>
#include <charconv>
#include <csignal>
#include <fcntl.h>
#include <fmt/format.h>
#include <optional>
#include <poll.h>
#include <sys/resource.h>
#include <unistd.h>

namespace {

constexpr const char* usage = R"(korvane-server [--port 7531] [--listen ::] [--region eu] [--data FOLDER]
               [--connections 20000] [--per-address 1000] [--address-share 20]
  --port           0 takes any that is free
  --region         the code that games show: eu, us, asia, ...
  --data           where the certificate and the cloud's database are kept; by default ~/.local/share/korvane-server
  --connections    the most that are open at once; a player has up to three
  --per-address    the most of them from one address, which a whole school or mobile network may share
  --address-share  one address may ask and store as much in the cloud as this many players who go to their limits

korvane-server COMMAND [--data FOLDER], also beside a running server
  publish FILE                  settings for all players: one JSON object
  contents                      events, texts, prices and all else that this build has packed
  promo FILE                    {"code": "...", "record": {...}, "nicknames": [...]}
  grant NICKNAME coins=500 ...  also gems=N, cardID=N with cardIDPayout=N, noads=true
  remove NICKNAME               nobody can have it again; its holder's leaderboard entries and recordings go
  password ADDRESS              gives who has forgotten his a new one, and prints it
  alerts                        what games have reported

With KORVANE_DATABASE=postgresql://... both keep the cloud in PostgreSQL.
)";

/// IPv6's hears IPv4 too, unless this system has no IPv6 or keeps them apart.
const char* EveryAddress() {
    asio::io_context io;
    asio::ip::tcp::socket socket(io);
    asio::ip::v6_only isApart(true);
    asio::error_code missing;
    socket.open(asio::ip::tcp::v6(), missing);
    socket.get_option(isApart, missing);
    return isApart ? "0.0.0.0" : "::";
}

using Options = std::map<std::string, std::string>;

/// Arguments that are no options are the words of a command.
std::optional<Options> ReadOptions(int count, char** arguments, std::vector<std::string>& words) {
    const char* home = std::getenv("HOME");
    const server::ConnectionLimits::Bounds usual;
    Options options{{"--port", "7531"},
                    {"--listen", EveryAddress()},
                    {"--region", "eu"},
                    {"--data", std::string(home != nullptr ? home : ".") + "/.local/share/korvane-server"},
                    {"--connections", std::to_string(usual.inAll)},
                    {"--per-address", std::to_string(usual.ofAddress)},
                    {"--address-share", "20"}};
    for (int i = 1; i < count; ++i) {
        const auto option = options.find(arguments[i]);
        if (option == options.end()) words.emplace_back(arguments[i]);
        else if (++i == count) return std::nullopt;
        else option->second = arguments[i];
    }
    return options;
}

std::size_t CountOf(const Options& options, const std::string& name) {
    const std::string& text = options.at(name);
    std::size_t count = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), count);
    if (error != std::errc() || end != text.data() + text.size() || count == 0)
        throw std::runtime_error(name + " takes a number above 0");
    return count;
}

/// Each connection is an open file, and the usual limit is a thousand. Answers how many the system allows.
std::size_t AllowManyConnections() {
    constexpr rlim_t ownFiles = 64;
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
    return std::max(files.rlim_max, 2 * ownFiles) - ownFiles;
}

int ShowUsage() {
    std::fputs(usage, stderr);
    return 2;
}

/// Opens standard output and error again, so that only this process writes to them without blocking. A paused terminal
/// then loses lines, instead of stopping the thread that serves all matches.
void StopWaitingForTerminal() {
    for (const int stream : {STDOUT_FILENO, STDERR_FILENO}) {
        const std::string path = fmt::format("/proc/self/fd/{}", stream);
        const int own = open(path.c_str(), O_WRONLY | O_APPEND | O_NONBLOCK | O_NOCTTY | O_CLOEXEC);
        if (own >= 0) dup2(own, stream), close(own);
    }
}

/// Drops the line if writing it would block: a socket or another user's terminal can't be opened again.
void Log(const std::string& line) {
    pollfd log{.fd = STDERR_FILENO, .events = POLLOUT};
    if (poll(&log, 1, 0) > 0) std::fputs((line + '\n').c_str(), stderr);
}

void Serve(const Options& options) {
    using asio::ip::tcp;
    StopWaitingForTerminal();
    const server::ConnectionLimits::Bounds bounds{std::min(CountOf(options, "--connections"), AllowManyConnections()),
                                                  CountOf(options, "--per-address")};
    asio::io_context io(1);
    const tcp::endpoint endpoint = *tcp::resolver(io).resolve(options.at("--listen"), options.at("--port")).begin();
    const auto certificate = server::Certificate::In(options.at("--data"));

    server::RoomServer rooms(io, options.at("--region"));
    server::CloudServer cloud(
        server::OpenCloudDatabase(options.at("--data"), server::Damage::LookFor),
        {.log = &Log, .playersPerAddress = static_cast<double>(CountOf(options, "--address-share"))});
    server::ConnectionRouter router(endpoint, certificate, bounds, &Log);
    router.Route(services::realtime::serviceName, rooms.scheduler,
                 std::bind_front(&server::RoomServer::Welcome, &rooms));
    router.Route(services::backend::serviceName, cloud.scheduler,
                 std::bind_front(&server::CloudServer::Welcome, &cloud));
    router.Open();

    asio::signal_set signals(io, SIGINT, SIGTERM);
    if (std::signal(SIGHUP, SIG_IGN) != SIG_IGN) signals.add(SIGHUP); // `nohup` has it ignored already
    bool isStopping = false;
    const std::function<void(asio::error_code, int)> onSignal = [&](asio::error_code, int signal) {
        if (!std::exchange(isStopping, true)) {
            const std::size_t running = rooms.Drain([&] { io.stop(); });
            Log(fmt::format("Stopping after the last match. Now running: {}. Another signal stops at once.", running));
        } else if (signal != SIGHUP) { // bash sends two when its window closes
            return io.stop();
        }
        signals.async_wait(onSignal);
    };
    signals.async_wait(onSignal);

    namespace own = server::OwnAddresses;
    const auto hosts = own::Hosts(endpoint.address(), own::OfMachine(), asio::ip::host_name());
    // Not by `fmt::print`, which throws when nobody reads it.
    if (hosts.size() > 1) std::printf("Each player takes a line whose address he can reach:\n");
    for (const std::string& host : hosts)
        std::printf("KORVANE_SERVER=%s:%d#%s ./play\n", host.c_str(), router.Port(), certificate.fingerprint.c_str());
    io.run();
}

} // namespace

int main(int count, char** arguments) {
    std::vector<std::string> words;
    const auto options = ReadOptions(count, arguments, words);
    if (!options) return ShowUsage();
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    std::signal(SIGPIPE, SIG_IGN); // a log that nobody reads any more ends no match
    try {
        if (words.empty()) Serve(*options);
        else if (const auto printed = server::RunCommand(words, options->at("--data")))
            std::fputs(printed->c_str(), stdout);
        else return ShowUsage();
    } catch (const services::backend::StorageError& error) {
        fmt::print(stderr, "korvane-server: The cloud's database can't be used: {}\n", error.what());
        return 1;
    } catch (const std::exception& error) {
        fmt::print(stderr, "korvane-server: {}\n", error.what());
        return 1;
    }
}
