#pragma once

#include "services/realtime/limits/FairScheduler.h"
#include "services/realtime/protocol/TlsSession.h"

#include <asio/ip/tcp.hpp>
#include <asio/ssl/context.hpp>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace services::realtime {

/// Messages over TLS, each behind four bytes of its length: either end of a connection. It belongs to the one thread
/// that runs its context.
class TlsChannel : public std::enable_shared_from_this<TlsChannel> {
public:
    /// A connection's place within a server's limits. It is given back when the channel has closed.
    class Admission {
    public:
        virtual ~Admission() = default;
        virtual AddressId Address() const = 0;
        virtual void ReportCutOff(std::string_view why) const = 0;
    };

    /// A client's end. `StartAsClient` follows.
    TlsChannel(asio::ip::tcp::socket socket, asio::ssl::context& tls);
    /// A server's end, whose handshake is done. It is read when its turn comes. `StartAsServer` follows.
    TlsChannel(asio::ip::tcp::socket socket, std::unique_ptr<TlsSession> session, std::unique_ptr<Admission> admission,
               FairScheduler& scheduler);

    std::function<void(std::string_view message)> onMessage;
    /// Once, and never inside a call of this class.
    std::function<void(const std::string& why)> onClosed;

    // In bytes. The other end is cut off beyond either; they may be changed at any time.
    std::size_t longestMessage = 64 * 1024;
    std::size_t maxUnsent = 256 * 1024; ///< Many seconds of the fullest match.

    void StartAsServer();
    /// As `TlsSession::BeClient` takes them.
    void StartAsClient(const std::string& host, const std::string& fingerprint, std::string_view service = {});

    /// What is sent in one turn of the context leaves in one write.
    void Send(std::string_view message);
    void Close(const std::string& why);
    /// The same for a fault of the other end, which a server logs.
    void CutOff(const std::string& why);
    /// Closes when all has left.
    void Finish();

    /// On a server: see `FairScheduler::Account`.
    void SetUrgent(bool isUrgent) { account.isUrgent = isUrgent; }

    /// The memory for what has arrived and is no whole message yet, and for what waits to leave.
    std::size_t HeldBytes() const { return received.capacity() + unsent.capacity(); }
    /// How much of the next message is here. It grows while a long one arrives over a slow line.
    std::size_t ArrivedBytes() const { return received.size(); }
    /// Somebody answered, but not the server that was named: another certificate, or no TLS at all.
    bool HasMetWrongServer() const { return hasMetWrongServer; }

private:
    using Step = TlsSession::Step;
    /// Calls again when the socket allows what the step wants, or closes when that has failed.
    void Resume(Step step, void (TlsChannel::*again)());
    void InTurn(FairScheduler::Work work);

    void Handshake();
    void Read();
    bool ReadSome();
    std::optional<std::string_view> NextMessage();
    void Write();

    asio::ip::tcp::socket socket;
    std::unique_ptr<TlsSession> session;
    std::unique_ptr<Admission> admission;
    FairScheduler* const scheduler = nullptr;
    FairScheduler::Account account;

    std::string received, unsent;
    std::size_t taken = 0; ///< Of `received`.
    bool isWriting = true; ///< Also before the start, when nothing may be written yet.
    bool isFinishing = false, isClosed = false, hasMetWrongServer = false;
};

} // namespace services::realtime
