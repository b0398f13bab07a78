/*
 * Runs TLS over a non-blocking socket in steps. Each step resets the read budget, calls OpenSSL
 * once or in a short loop, and turns the outcome into a `Step` that tells the caller what to wait
 * for. OpenSSL reaches the socket through callbacks, which find their session through a pointer
 * stored in the BIO. A client must call `BeClient` before its first handshake step, since that
 * replaces the server role set at construction.
 */
#include "services/realtime/protocol/TlsSession.h"

#include "services/realtime/protocol/Fingerprint.h"

#include <array>
#include <cerrno>
#include <openssl/err.h>
#include <sys/socket.h>

namespace services::realtime {

/// The limit for one step. Each record needs two reads, and without a limit tiny records could keep a step busy.
static constexpr int socketReadsInAStep = 32;

TlsSession::TlsSession(SSL_CTX& context, int socket) : ssl(SSL_new(&context), &SSL_free), socket(socket) {
    BIO* bio = ssl ? BIO_new(SocketMethod()) : nullptr;
    if (bio == nullptr) throw std::bad_alloc();
    // OpenSSL keeps this pointer here and in the app data below, so the session must stay at its
    // address.
    BIO_set_data(bio, this);
    BIO_set_init(bio, 1);
    // Hands the BIO over to the SSL object, which frees it. One reference is enough when both
    // directions share it.
    SSL_set_bio(ssl.get(), bio, bio);
    SSL_set_app_data(ssl.get(), this);
    SSL_set_min_proto_version(ssl.get(), TLS1_3_VERSION);
    // `Write` needs the last two modes: it goes on after a part has been sent, and its string may
    // have moved in memory before a retry.
    SSL_set_mode(ssl.get(),
                 SSL_MODE_RELEASE_BUFFERS | SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
    SSL_set_accept_state(ssl.get());
}

void TlsSession::BeClient(const std::string& host, std::string trusted, std::string_view service) {
    SSL_set_connect_state(ssl.get());
    fingerprint = std::move(trusted);
    // With a fingerprint, the callback's answer replaces the result of the usual chain check, so a
    // self-signed certificate passes if it matches. Without one, OpenSSL checks the chain itself,
    // and the host name set below must match too.
    SSL_set_verify(ssl.get(), SSL_VERIFY_PEER, fingerprint.empty() ? nullptr : &CheckFingerprint);
    if (fingerprint.empty()) {
        SSL_set_tlsext_host_name(ssl.get(), host.c_str());
        if (host.empty() || SSL_set1_host(ssl.get(), host.c_str()) != 1) throw std::runtime_error("no host name");
    }
    if (service.empty()) return;
    // ALPN expects each name after a byte with its length, so a name of five letters starts with
    // the byte 5.
    const std::string list = static_cast<char>(service.size()) + std::string(service);
    SSL_set_alpn_protos(ssl.get(), reinterpret_cast<const unsigned char*>(list.data()), list.size());
}

// OpenSSL can call this several times for one chain. The answer is the same each time, because it
// is the server's own certificate that is compared, not the one being checked at the moment.
int TlsSession::CheckFingerprint(int, X509_STORE_CTX* chain) {
    const auto* ssl = static_cast<SSL*>(X509_STORE_CTX_get_ex_data(chain, SSL_get_ex_data_X509_STORE_CTX_idx()));
    const X509* certificate = X509_STORE_CTX_get0_cert(chain);
    return certificate != nullptr &&
           Fingerprint(*certificate) == static_cast<TlsSession*>(SSL_get_app_data(ssl))->fingerprint;
}

// The result is empty if no service was agreed on. It points into memory of the SSL object, so it
// must not outlive the session.
std::string_view TlsSession::Service() const {
    const unsigned char* name = nullptr;
    unsigned size = 0;
    SSL_get0_alpn_selected(ssl.get(), &name, &size);
    return {reinterpret_cast<const char*>(name), size};
}

// ---------------------------------------------------------------- steps

TlsSession::Step TlsSession::Handshake() {
    BeginStep();
    return StepOf(SSL_do_handshake(ssl.get()));
}

TlsSession::Step TlsSession::Read(std::string& bytes) {
    BeginStep();
    // Large enough for a whole record, because the socket doesn't signal data that OpenSSL has already read.
    std::array<char, SSL3_RT_MAX_PLAIN_LENGTH> record;
    const int size = SSL_read(ssl.get(), record.data(), record.size());
    if (size > 0) bytes.append(record.data(), size);
    return StepOf(size);
}

TlsSession::Step TlsSession::Write(std::string& bytes) {
    BeginStep();
    std::size_t written = 0;
    // Starts positive so that an empty string skips the loop and counts as `Done`.
    int result = 1;
    while (result > 0 && written < bytes.size()) {
        result = SSL_write(ssl.get(), bytes.data() + written, static_cast<int>(bytes.size() - written));
        written += std::max(result, 0);
    }
    // What is left must stay at the front unchanged until the next call, because OpenSSL expects
    // the same data again after an unfinished write. Appending more is fine.
    bytes.erase(0, written);
    return StepOf(result);
}

void TlsSession::BeginStep() {
    ERR_clear_error(); // the thread's errors may be another session's
    readsLeft = socketReadsInAStep;
}

// Must directly follow the OpenSSL call whose result it gets, because `SSL_get_error` also looks
// at the thread's error queue.
TlsSession::Step TlsSession::StepOf(int result) {
    switch (SSL_get_error(ssl.get(), result)) {
    case SSL_ERROR_NONE: return Step::Done;
    case SSL_ERROR_WANT_READ: return Step::WantsToRead;
    case SSL_ERROR_WANT_WRITE: return Step::WantsToWrite;
    case SSL_ERROR_SSL:
        why = ERR_reason_error_string(ERR_peek_last_error());
        if (why == nullptr) why = "invalid TLS data";
        return Step::Failed;
    default: why = "the other end has closed the connection"; return Step::Closed;
    }
}

// ---------------------------------------------------------------- the socket

/// Replaces OpenSSL's own method for sockets, which raises SIGPIPE and doesn't limit the reads in a step.
BIO_METHOD* TlsSession::SocketMethod() {
    // Made once, on first use, and then shared by all sessions. It holds no session's data.
    static BIO_METHOD* const method = [] {
        BIO_METHOD* made = BIO_meth_new(BIO_get_new_index() | BIO_TYPE_SOURCE_SINK, "socket in steps");
        BIO_meth_set_read(made, &ReadSocket);
        BIO_meth_set_write(made, &WriteSocket);
        // OpenSSL flushes during the handshake and takes 0 for a failure. There is nothing to do
        // for it, because writes go straight to the socket.
        BIO_meth_set_ctrl(made, [](BIO*, int command, long, void*) -> long { return command == BIO_CTRL_FLUSH; });
        return made;
    }();
    return method;
}

int TlsSession::ReadSocket(BIO* bio, char* bytes, int size) {
    auto& session = *static_cast<TlsSession*>(BIO_get_data(bio));
    const bool mayRead = session.readsLeft-- > 0;
    // When the budget is used up, this acts like an empty socket, so the step ends with
    // `WantsToRead`. If data is still waiting, the socket is readable at once, and the next step
    // goes on from there.
    const auto result = mayRead ? recv(session.socket, bytes, size, MSG_DONTWAIT) : -1;
    BIO_clear_retry_flags(bio);
    // `mayRead` is tested first because without a `recv`, `errno` is left from some earlier call.
    // A result of 0 means the other end has closed, so it isn't marked for a retry.
    if (result < 0 && (!mayRead || errno == EAGAIN || errno == EINTR)) BIO_set_retry_read(bio);
    return static_cast<int>(result);
}

int TlsSession::WriteSocket(BIO* bio, const char* bytes, int size) {
    const auto& session = *static_cast<TlsSession*>(BIO_get_data(bio));
    const auto result = send(session.socket, bytes, size, MSG_DONTWAIT | MSG_NOSIGNAL);
    BIO_clear_retry_flags(bio);
    if (result < 0 && (errno == EAGAIN || errno == EINTR)) BIO_set_retry_write(bio);
    return static_cast<int>(result);
}

} // namespace services::realtime
