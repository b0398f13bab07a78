#include "services/realtime/protocol/TlsChannel.h"

#include <asio/post.hpp>
#include <utility>

namespace services::realtime {

using asio::ip::tcp;

static constexpr std::size_t lengthSize = 4;
static constexpr std::size_t idleBufferBytes = 1024;
static constexpr int systemBufferBytes = 64 * 1024;
static constexpr int messagesInATurn = 8;

static void TuneSocket(tcp::socket& socket) {
    asio::error_code ignored; // if the socket is already closed, the next read or write reports that
    socket.set_option(tcp::no_delay(true), ignored);
    socket.set_option(asio::socket_base::send_buffer_size(systemBufferBytes), ignored);
}

/// Frees the memory of a long message, so that the connection doesn't keep it.
static void ShrinkIfIdle(std::string& buffer) {
    if (buffer.empty() && buffer.capacity() > idleBufferBytes) buffer.shrink_to_fit();
}

TlsChannel::TlsChannel(tcp::socket connected, asio::ssl::context& tls)
    : socket(std::move(connected)),
      session(std::make_unique<TlsSession>(*tls.native_handle(), socket.native_handle())) {
    TuneSocket(socket);
}

TlsChannel::TlsChannel(tcp::socket accepted, std::unique_ptr<TlsSession> session, std::unique_ptr<Admission> place,
                       FairScheduler& scheduler)
    : socket(std::move(accepted)), session(std::move(session)), admission(std::move(place)),
      scheduler(&scheduler), account{admission->Address()} {
    TuneSocket(socket);
}

void TlsChannel::StartAsServer() {
    Read();
    Write();
}

void TlsChannel::StartAsClient(const std::string& host, const std::string& fingerprint, std::string_view service) {
    session->BeClient(host, fingerprint, service);
    Handshake();
}

void TlsChannel::Handshake() {
    const Step step = session->Handshake();
    hasMetWrongServer = step == Step::Failed;
    if (step != Step::Done) return Resume(step, &TlsChannel::Handshake);
    Read();
    Write();
}

void TlsChannel::Resume(Step step, void (TlsChannel::*again)()) {
    if (step == Step::Closed) return Close(session->EndReason());
    if (step == Step::Failed) return CutOff(session->EndReason());
    const auto wanted = step == Step::WantsToWrite ? tcp::socket::wait_write : tcp::socket::wait_read;
    socket.async_wait(wanted, [this, self = shared_from_this(), again](asio::error_code error) {
        if (error) Close(error.message());
        else if (!isClosed) (this->*again)();
    });
}

void TlsChannel::InTurn(FairScheduler::Work work) {
    if (scheduler != nullptr) return scheduler->Wait(account, std::move(work));
    asio::post(socket.get_executor(), [this, work = std::move(work)]() mutable {
        if (work()) InTurn(std::move(work));
    });
}

// ---------------------------------------------------------------- reading

void TlsChannel::Read() {
    InTurn([self = shared_from_this()] { return self->ReadSome(); });
}

/// Returns true if complete messages are left for the next turn. The socket isn't read until they are handled.
bool TlsChannel::ReadSome() {
    Step step = Step::WantsToRead;
    if (!NextMessage() && !isClosed) step = session->Read(received);
    for (int left = messagesInATurn; const auto message = NextMessage(); --left) {
        if (left == 0) return true;
        taken += lengthSize + message->size();
        onMessage(*message);
    }
    received.erase(0, std::exchange(taken, 0));
    ShrinkIfIdle(received);
    if (!isClosed) Resume(step, &TlsChannel::Read);
    return false;
}

std::optional<std::string_view> TlsChannel::NextMessage() {
    const std::string_view rest = std::string_view(received).substr(taken);
    if (isClosed || rest.size() < lengthSize) return std::nullopt;
    std::size_t length = 0;
    for (const unsigned char byte : rest.substr(0, lengthSize)) length = length << 8 | byte;
    if (length > longestMessage) CutOff("message too long");
    if (isClosed || rest.size() < lengthSize + length) return std::nullopt;
    return rest.substr(lengthSize, length);
}

// ---------------------------------------------------------------- writing

void TlsChannel::Send(std::string_view message) {
    if (isClosed) return;
    if (unsent.size() + message.size() > maxUnsent) return CutOff("the other end isn't reading its messages");
    for (int shift = 24; shift >= 0; shift -= 8) unsent += static_cast<char>(message.size() >> shift);
    unsent += message;
    if (std::exchange(isWriting, true)) return;
    const auto write = [self = shared_from_this()] { self->Write(); };
    // Write as part of the step that caused the message, so that the time is charged to the connection that the step
    // serves, even if the message goes to another one.
    if (scheduler != nullptr) scheduler->Afterwards(write);
    else asio::post(socket.get_executor(), write);
}

void TlsChannel::Write() {
    if (isClosed) return;
    if (const Step step = session->Write(unsent); step != Step::Done) return Resume(step, &TlsChannel::Write);
    isWriting = false;
    ShrinkIfIdle(unsent);
    if (isFinishing) Close("finished");
}

// ---------------------------------------------------------------- the end

void TlsChannel::Finish() {
    isFinishing = true;
    if (!isWriting) Write();
}

void TlsChannel::CutOff(const std::string& why) {
    if (admission && !isClosed) admission->ReportCutOff(why);
    Close(why);
}

void TlsChannel::Close(const std::string& why) {
    if (std::exchange(isClosed, true)) return;
    const auto release = [this] {
        admission.reset();
        asio::error_code ignored;
        socket.close(ignored);
    };
    // A client's context may be stopping, so close now. A server may close thousands at once, so they take turns.
    if (scheduler == nullptr) release();
    InTurn([self = shared_from_this(), release, why] {
        release();
        self->onClosed(why);
        return false;
    });
}

} // namespace services::realtime
