// The server for everything that players share. Each service is a class that is created here and added to the router.
#include "server/CloudDatabase.h"
#include "server/CloudServer.h"
#include "server/Commands.h"
#include "server/ConnectionRouter.h"
#include "server/OwnAddresses.h"
#include "server/RoomServer.h"
#include "services/device/Terminal.h"

#include <asio/ip/host_name.hpp>
#include <asio/ip/v6_only.hpp>
#include <asio/signal_set.hpp>
#include <charconv>
#include <csignal>
#include <fmt/format.h>
#include <optional>
#include <poll.h>
#include <sys/resource.h>

namespace {

constexpr const char* usage = R"(korvane-server [--port 7531] [--listen ::] [--region eu] [--data FOLDER]
               [--connections 20000] [--per-address 1000] [--address-share 20]
  --port           TCP port; 0 takes any free one
  --region         region code that games show: eu, us, asia, ...
  --data           folder of the certificate and the cloud's database; by default ~/.local/share/korvane-server
  --connections    maximum number of open connections; a player needs up to three
  --per-address    maximum number from one address, which a whole school or mobile network may share
  --address-share  one address may request and store as much in the cloud as this many players at their limits

korvane-server COMMAND [--data FOLDER], even while the server is running
  publish FILE                  publishes settings for all players: one JSON object
  contents                      publishes the events, texts, prices and other contents of this build
  promo FILE                    stores a promo code: {"code": "...", "record": {...}, "nicknames": [...]}
  grant NICKNAME coins=500 ...  gives a player goods: also gems=N, cardID=N with cardIDPayout=N, noads=true
  remove NICKNAME               blocks a nickname for good, and removes its leaderboard entries and recordings
  password ADDRESS              sets and prints a new password for the account with this e-mail address
  alerts                        shows what games have reported

With KORVANE_DATABASE=postgresql://... the server and the commands keep the cloud in PostgreSQL.
)";

/// Returns the address for listening on all interfaces: "::", which also accepts IPv4, or "0.0.0.0" if this system has
/// no IPv6 or keeps the two apart.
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

/// Reads the options. All other arguments are the words of a command. Returns nothing if an option has no value.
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
        throw std::runtime_error(name + " must be a whole number above 0");
    return count;
}

/// Raises the limit of open files to its maximum, because each connection needs one, and the usual limit is a thousand.
/// Returns the number of connections that the system allows.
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

/// Writes a line, or drops it if the output isn't ready. `StopWaitingForTerminal` can't open a socket or another user's
/// terminal again, so writing to these could block.
void Log(const std::string& line) {
    pollfd log{.fd = STDERR_FILENO, .events = POLLOUT};
    if (poll(&log, 1, 0) > 0) std::fputs((line + '\n').c_str(), stderr);
}

void Serve(const Options& options) {
    using asio::ip::tcp;
    services::StopWaitingForTerminal();
    const server::ConnectionLimits::Bounds bounds{std::min(CountOf(options, "--connections"), AllowManyConnections()),
                                                  CountOf(options, "--per-address")};
    asio::io_context io(1);
    const tcp::endpoint endpoint = *tcp::resolver(io).resolve(options.at("--listen"), options.at("--port")).begin();
    const auto certificate = server::Certificate::In(options.at("--data"));

    server::RoomServer rooms(io, options.at("--region"));
    server::CloudServer cloud(
        server::OpenCloudDatabase(options.at("--data"), server::DamageCheck::Run),
        {.log = &Log, .playersPerAddress = static_cast<double>(CountOf(options, "--address-share"))});
    server::ConnectionRouter router(endpoint, certificate, bounds, &Log);
    router.Route(services::realtime::serviceName, rooms.scheduler,
                 std::bind_front(&server::RoomServer::Welcome, &rooms));
    router.Route(services::backend::serviceName, cloud.scheduler,
                 std::bind_front(&server::CloudServer::Welcome, &cloud));
    router.Open();

    asio::signal_set signals(io, SIGINT, SIGTERM);
    // If `nohup` makes the server ignore SIGHUP, keep ignoring it.
    if (std::signal(SIGHUP, SIG_IGN) != SIG_IGN) signals.add(SIGHUP);
    bool isStopping = false;
    const std::function<void(asio::error_code, int)> onSignal = [&](asio::error_code, int signal) {
        if (!std::exchange(isStopping, true)) {
            const std::size_t running = rooms.Drain([&] { io.stop(); });
            Log(fmt::format("Stopping after the last match. Running matches: {}. To stop immediately, press Ctrl+C "
                            "again or send SIGTERM.",
                            running));
        } else if (signal != SIGHUP) { // closing a terminal can send SIGHUP twice
            return io.stop();
        }
        signals.async_wait(onSignal);
    };
    signals.async_wait(onSignal);

    namespace own = server::OwnAddresses;
    const auto hosts = own::Hosts(endpoint.address(), own::OfMachine(), asio::ip::host_name());
    // `fmt::print` would throw if the output is closed.
    if (hosts.size() > 1)
        std::printf("Players start the game with one of these lines, whose address they can reach:\n");
    for (const std::string& host : hosts) {
        if (hosts.size() > 1 && host == hosts.back())
            std::printf("This line only works on this machine, so don't send it to friends:\n");
        std::printf("KORVANE_SERVER=%s:%d#%s ./play\n", host.c_str(), router.Port(), certificate.fingerprint.c_str());
    }
    io.run();
}

} // namespace

int main(int count, char** arguments) {
    std::vector<std::string> words;
    const auto options = ReadOptions(count, arguments, words);
    if (!options) return ShowUsage();
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    std::signal(SIGPIPE, SIG_IGN); // a closed log mustn't end any match
    try {
        if (words.empty()) Serve(*options);
        else if (const auto printed = server::RunCommand(words, options->at("--data")))
            std::fputs(printed->c_str(), stdout);
        else return ShowUsage();
    } catch (const services::backend::StorageError& error) {
        fmt::print(stderr, "korvane-server: Can't use the cloud's database: {}\n", error.what());
        return 1;
    } catch (const std::exception& error) {
        fmt::print(stderr, "korvane-server: {}\n", error.what());
        return 1;
    }
}
