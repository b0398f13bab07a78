#include "services/time/NbTime.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

#define ASIO_STANDALONE
#include <asio.hpp>
#include <asio/ssl.hpp>
#include <random>

// Queries to time servers. Each waits only a limited time for a server's answer.

using namespace std::chrono_literals;
using engine::DateTime;
namespace Log = engine::Log;

namespace {

struct Server {
    std::string host, port;
    Server(const std::string& written, const char* defaultPort) : host(written), port(defaultPort) {
        const std::size_t colon = written.rfind(':');
        if (colon == std::string::npos) return;
        host = written.substr(0, colon);
        port = written.substr(colon + 1);
    }
};

/// Starts an operation and waits until it has ended. Throws if it fails or takes longer than `limit`.
template <class Start> void Within(asio::io_context& context, std::chrono::milliseconds limit, Start start) {
    asio::error_code result = asio::error::timed_out;
    start([&result](const asio::error_code& error, const auto&...) { result = error; });
    context.restart();
    context.run_for(limit);
    if (result) throw std::system_error(result);
}

template <class Protocol> auto Resolve(asio::io_context& context, const Server& server) {
    typename Protocol::resolver resolver(context);
    typename Protocol::resolver::results_type found;
    Within(context, 3000ms, [&](auto done) {
        resolver.async_resolve(server.host, server.port, [&found, done](const auto& error, auto results) {
            found = results;
            done(error);
        });
    });
    return found;
}

DateTime AskNtp(const Server& server) {
    using asio::ip::udp;
    asio::io_context context;
    const udp::endpoint address = *Resolve<udp>(context, server).begin();
    udp::socket socket(context, address.protocol());
    socket.connect(address); // from now on, only receive from this server
    std::random_device source;
    const std::uint64_t stamp = static_cast<std::uint64_t>(source()) << 32 | source();
    socket.send(asio::buffer(NbTime::NtpRequest(stamp)));
    std::array<char, 48> reply{};
    Within(context, 3000ms, [&](auto done) { socket.async_receive(asio::buffer(reply), done); });
    return NbTime::GetDateTimeFromNtpResponse({reply.data(), reply.size()}, stamp);
}

DateTime AskDaytime(const Server& server) {
    using asio::ip::tcp;
    asio::io_context context;
    const auto addresses = Resolve<tcp>(context, server);
    tcp::socket socket(context);
    Within(context, 1000ms, [&](auto done) { asio::async_connect(socket, addresses, done); });
    std::string line;
    Within(context, 3000ms, [&](auto done) {
        // Read until the server closes the connection, because the first line is often empty.
        asio::async_read(socket, asio::dynamic_buffer(line, 256), [&line, done](const auto& error, std::size_t) {
            done(error == asio::error::eof && !line.empty() ? asio::error_code() : error);
        });
    });
    return NbTime::GetDateTimeFromNistResponse(line);
}

/// Returns the time from the first server that answers.
DateTime FirstAnswer(const std::vector<std::string>& servers, const char* port, DateTime (*ask)(const Server&)) {
    for (const std::string& server : servers) {
        try {
            return ask(Server(server, port));
        } catch (const std::exception& error) {
            Log::Warning("Pulling time from a server on port {} failed: {}", port, error.what());
        }
    }
    return {};
}

} // namespace

DateTime NbTime::GetTimeFromNtpServer(const std::vector<std::string>& servers) {
    if (servers.empty()) throw std::invalid_argument("GetTimeFromNtpServer requires at least one NTP server name");
    return FirstAnswer(servers, "123", AskNtp);
}

DateTime NbTime::GetTimeFromNistServer(const std::vector<std::string>& servers) {
    if (servers.empty()) throw std::invalid_argument("GetTimeFromNistServer requires at least one Nist server name");
    std::vector<std::string> drawn;
    std::sample(servers.begin(), servers.end(), std::back_inserter(drawn), 3, std::random_device());
    return FirstAnswer(drawn, "13", AskDaytime);
}

DateTime NbTime::GetTimeFromHttp(const std::string& url) {
    constexpr std::string_view scheme = "https://";
    if (!url.starts_with(scheme)) throw std::invalid_argument("The time can only be requested over https");
    const std::string rest = url.substr(scheme.size());
    const Server server(rest.substr(0, rest.find('/')), "443");

    asio::io_context context;
    asio::ssl::context security(asio::ssl::context::tls_client);
    security.set_default_verify_paths();
    asio::ssl::stream<asio::ip::tcp::socket> stream(context, security);
    stream.set_verify_mode(asio::ssl::verify_peer);
    stream.set_verify_callback(asio::ssl::host_name_verification(server.host));
    SSL_set_tlsext_host_name(stream.native_handle(), server.host.c_str());

    const auto addresses = Resolve<asio::ip::tcp>(context, server);
    Within(context, 3000ms, [&](auto done) { asio::async_connect(stream.next_layer(), addresses, done); });
    Within(context, 3000ms, [&](auto done) { stream.async_handshake(asio::ssl::stream_base::client, done); });
    const std::string request = "HEAD / HTTP/1.1\r\nHost: " + server.host + "\r\nConnection: close\r\n\r\n";
    Within(context, 3000ms, [&](auto done) { asio::async_write(stream, asio::buffer(request), done); });
    std::string head;
    Within(context, 3000ms,
           [&](auto done) { asio::async_read_until(stream, asio::dynamic_buffer(head, 16384), "\r\n\r\n", done); });
    return GetDateTimeFromHttpResponse(head);
}
