#pragma once

#include <array>
#include <asio/ip/tcp.hpp>
#include <asio/ssl.hpp>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace services::realtime {

/// Messages over TLS, each behind four bytes of its length: either end of a connection. It belongs to the one thread
/// that runs its context.
class TlsChannel : public std::enable_shared_from_this<TlsChannel> {
public:
    TlsChannel(asio::ip::tcp::socket socket, asio::ssl::context& tls);

    std::function<void(std::string_view message)> onMessage;
    /// Once, and never inside a call of this class.
    std::function<void(const std::string& why)> onClosed;

    void StartAsServer();
    /// Trusts the certificate with this fingerprint, or without one what the system trusts for this host.
    void StartAsClient(const std::string& host, const std::string& fingerprint);

    /// What is sent in one turn of the context leaves in one write. A peer that doesn't read is cut off.
    void Send(std::string_view message);
    void Close(const std::string& why);
    /// Closes when all has left.
    void Finish();

private:
    void Handshake(asio::ssl::stream_base::handshake_type side);
    void Read();
    void TakeMessages();
    void Write();

    asio::ssl::stream<asio::ip::tcp::socket> stream;
    std::array<char, 4096> chunk;
    std::string received, waiting, leaving;
    bool isWriting = true; ///< Also before the handshake has ended, when nothing may be written yet.
    bool isFinishing = false, isClosed = false;
};

} // namespace services::realtime
