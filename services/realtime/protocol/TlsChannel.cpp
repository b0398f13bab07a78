#include "services/realtime/protocol/TlsChannel.h"

#include "services/realtime/protocol/Fingerprint.h"
#include "services/realtime/protocol/Messages.h"

#include <asio/post.hpp>
#include <asio/write.hpp>
#include <utility>

namespace services::realtime {

static constexpr std::size_t lengthSize = 4;
static constexpr std::size_t maxUnsentBytes = 256 * 1024; // many seconds of the fullest match
static constexpr int systemBufferBytes = 64 * 1024;

TlsChannel::TlsChannel(asio::ip::tcp::socket socket, asio::ssl::context& tls) : stream(std::move(socket), tls) {
    asio::error_code ignored; // a socket that is gone already fails its handshake
    stream.next_layer().set_option(asio::ip::tcp::no_delay(true), ignored);
    stream.next_layer().set_option(asio::socket_base::send_buffer_size(systemBufferBytes), ignored);
}

void TlsChannel::StartAsServer() { Handshake(asio::ssl::stream_base::server); }

void TlsChannel::StartAsClient(const std::string& host, const std::string& fingerprint) {
    stream.set_verify_mode(asio::ssl::verify_peer);
    if (fingerprint.empty()) {
        SSL_set_tlsext_host_name(stream.native_handle(), host.c_str());
        stream.set_verify_callback(asio::ssl::host_name_verification(host));
    } else {
        stream.set_verify_callback([fingerprint](bool, asio::ssl::verify_context& context) {
            const X509* certificate = X509_STORE_CTX_get0_cert(context.native_handle());
            return certificate != nullptr && Fingerprint(*certificate) == fingerprint;
        });
    }
    Handshake(asio::ssl::stream_base::client);
}

void TlsChannel::Handshake(asio::ssl::stream_base::handshake_type side) {
    stream.async_handshake(side, [this, self = shared_from_this()](asio::error_code error) {
        if (error) return Close(error.message());
        Read();
        Write();
    });
}

void TlsChannel::Read() {
    const auto onRead = [this, self = shared_from_this()](asio::error_code error, std::size_t size) {
        if (error) return Close(error.message());
        received.append(chunk.data(), size);
        TakeMessages();
        if (!isClosed) Read();
    };
    stream.async_read_some(asio::buffer(chunk), onRead);
}

void TlsChannel::TakeMessages() {
    std::string_view rest = received;
    while (!isClosed && rest.size() >= lengthSize) {
        std::size_t length = 0;
        for (const unsigned char byte : rest.substr(0, lengthSize)) length = length << 8 | byte;
        if (length > maxMessageSize) return Close("a message that is too long");
        if (rest.size() < lengthSize + length) break;
        onMessage(rest.substr(lengthSize, length));
        rest.remove_prefix(lengthSize + length);
    }
    received.erase(0, received.size() - rest.size());
}

void TlsChannel::Send(std::string_view message) {
    if (isClosed) return;
    if (waiting.size() + message.size() > maxUnsentBytes) return Close("the other end doesn't read");
    for (int shift = 24; shift >= 0; shift -= 8) waiting += static_cast<char>(message.size() >> shift);
    waiting += message;
    if (!std::exchange(isWriting, true))
        asio::post(stream.get_executor(), [self = shared_from_this()] { self->Write(); });
}

void TlsChannel::Write() {
    isWriting = !waiting.empty() && !isClosed;
    if (!isWriting) {
        if (isFinishing) Close("finished");
        return;
    }
    leaving.clear();
    leaving.swap(waiting);
    asio::async_write(stream, asio::buffer(leaving), [this, self = shared_from_this()](asio::error_code error, auto) {
        if (error) Close(error.message());
        else Write();
    });
}

void TlsChannel::Finish() {
    isFinishing = true;
    if (!isWriting) Write();
}

void TlsChannel::Close(const std::string& why) {
    if (std::exchange(isClosed, true)) return;
    asio::error_code ignored;
    stream.next_layer().close(ignored);
    asio::post(stream.get_executor(), [self = shared_from_this(), why] { self->onClosed(why); });
}

} // namespace services::realtime
