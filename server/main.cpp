// The program behind the services that many players share. Each of them is one class, made here on the one context.
#include "server/RoomServer.h"

#include <asio/ip/host_name.hpp>
#include <asio/signal_set.hpp>
#include <fmt/format.h>
#include <optional>
#include <sys/resource.h>

namespace {

constexpr const char* usage = R"(korvane-server [--port 7531] [--listen 0.0.0.0] [--region eu] [--data FOLDER]
  --port    0 takes any that is free
  --region  the code that games show: eu, us, asia, ...
  --data    where the certificate is kept; by default ~/.local/share/korvane-server
)";

using Options = std::map<std::string, std::string>;

std::optional<Options> ReadOptions(int count, char** arguments) {
    const char* home = std::getenv("HOME");
    Options options{{"--port", "7531"},
                    {"--listen", "0.0.0.0"},
                    {"--region", "eu"},
                    {"--data", std::string(home != nullptr ? home : ".") + "/.local/share/korvane-server"}};
    for (int i = 1; i < count; i += 2) {
        if (!options.contains(arguments[i]) || i + 1 == count) return std::nullopt;
        options[arguments[i]] = arguments[i + 1];
    }
    return options;
}

/// Each player is an open file or two, and the usual limit is a thousand.
void AllowManyPlayers() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

void Serve(const Options& options) {
    using asio::ip::tcp;
    asio::io_context io(1);
    const tcp::endpoint endpoint = *tcp::resolver(io).resolve(options.at("--listen"), options.at("--port")).begin();
    const auto certificate = server::Certificate::In(options.at("--data"));
    server::RoomServer rooms(io, endpoint, certificate, options.at("--region"));

    asio::signal_set signals(io, SIGINT, SIGTERM);
    signals.async_wait([&](asio::error_code, int) {
        rooms.Drain([&] { io.stop(); });
        signals.async_wait([&](asio::error_code, int) { io.stop(); });
    });

    const std::string host = endpoint.address().is_unspecified() ? asio::ip::host_name() : options.at("--listen");
    fmt::print("KORVANE_SERVER={}:{}#{} ./play\n", host, rooms.Port(), certificate.fingerprint);
    io.run();
}

} // namespace

int main(int count, char** arguments) {
    const auto options = ReadOptions(count, arguments);
    if (!options) {
        std::fputs(usage, stderr);
        return 2;
    }
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    AllowManyPlayers();
    try {
        Serve(*options);
    } catch (const std::exception& error) {
        fmt::print(stderr, "korvane-server: {}\n", error.what());
        return 1;
    }
}
