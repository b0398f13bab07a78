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

/// Either end of a connection that sends messages over TLS, each with its length in four bytes before it. Only use it
/// on the thread that runs its context.
class TlsChannel : public std::enable_shared_from_this<TlsChannel> {
public:
    /// A connection's place within a server's limits. It becomes free when the channel has closed.
    class Admission {
    public:
        virtual ~Admission() = default;
        virtual AddressId Address() const = 0;
        virtual void ReportCutOff(std::string_view why) const = 0;
    };

    /// Creates the client's end. Call `StartAsClient` next.
    TlsChannel(asio::ip::tcp::socket socket, asio::ssl::context& tls);
    /// Creates the server's end after the handshake. The scheduler decides when it is read. Call `StartAsServer` next.
    TlsChannel(asio::ip::tcp::socket socket, std::unique_ptr<TlsSession> session, std::unique_ptr<Admission> admission,
               FairScheduler& scheduler);

    std::function<void(std::string_view message)> onMessage;
    /// Called at most once, and never inside a method of this class.
    std::function<void(const std::string& why)> onClosed;

    // In bytes. The other end is cut off if it exceeds one of these. They may be changed at any time.
    std::size_t longestMessage = 64 * 1024;
    std::size_t maxUnsent = 256 * 1024; ///< Enough for many seconds of the busiest match.

    void StartAsServer();
    /// See `TlsSession::BeClient` for the parameters.
    void StartAsClient(const std::string& host, const std::string& fingerprint, std::string_view service = {});

    /// Queues a message. Several queued messages can leave together.
    void Send(std::string_view message);
    void Close(const std::string& why);
    /// Like `Close`, but a server also logs `why`.
    void CutOff(const std::string& why);
    /// Closes the connection when everything has been sent.
    void Finish();

    /// Only for servers. See `FairScheduler::Account`.
    void SetUrgent(bool isUrgent) { account.isUrgent = isUrgent; }

    /// Returns the memory that is used for incoming and unsent messages.
    std::size_t HeldBytes() const { return received.capacity() + unsent.capacity(); }
    /// Returns how many bytes are in the read buffer. This grows while a long message arrives slowly.
    std::size_t ArrivedBytes() const { return received.size(); }
    /// Returns whether another server than the expected one has answered: one with another certificate, or without TLS.
    bool HasMetWrongServer() const { return hasMetWrongServer; }

private:
    using Step = TlsSession::Step;
    /// Calls `again` when the socket is ready for what the step needs. Closes the channel if the step has failed.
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
    std::size_t taken = 0; ///< The part of `received` that has been handled.
    bool isWriting = true; ///< Also true before the start, when nothing can be written yet.
    bool isFinishing = false, isClosed = false, hasMetWrongServer = false;
};

} // namespace services::realtime
