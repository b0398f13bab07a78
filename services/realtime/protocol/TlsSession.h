#pragma once

#include <memory>
#include <openssl/ssl.h>
#include <string>
#include <string_view>

namespace services::realtime {

/// TLS on a connected socket, in steps that never wait and never take long. Unlike asio's stream it holds no buffers
/// while it is idle, and it may go on on another thread than the one that shook hands. It doesn't own the socket.
class TlsSession {
public:
    enum class Step {
        Done,
        WantsToRead,  ///< Try again when the socket is readable.
        WantsToWrite, ///< The same for writable.
        Closed,       ///< The other end has gone.
        Failed,       ///< It speaks something else, or isn't trusted.
    };

    /// A server's, unless `BeClient` follows.
    TlsSession(SSL_CTX& context, int socket);
    TlsSession(const TlsSession&) = delete;

    /// Trusts the certificate with this fingerprint, or without one what the system trusts for this host. `service`
    /// names the one of the server's that is wanted (ALPN); empty asks for its first.
    void BeClient(const std::string& host, std::string fingerprint, std::string_view service);

    Step Handshake();
    /// Appends one record at most.
    Step Read(std::string& bytes);
    /// Takes what has left off the front.
    Step Write(std::string& bytes);

    /// After the handshake: what the client has asked for.
    std::string_view Service() const;
    /// After `Closed` or `Failed`.
    const char* EndReason() const { return why; }

private:
    static BIO_METHOD* SocketMethod();
    static int ReadSocket(BIO* bio, char* bytes, int size);
    static int WriteSocket(BIO* bio, const char* bytes, int size);
    static int CheckFingerprint(int, X509_STORE_CTX* chain);
    void BeginStep();
    Step StepOf(int result);

    const std::unique_ptr<SSL, decltype(&SSL_free)> ssl;
    const int socket;
    int readsLeft = 0;
    std::string fingerprint;
    const char* why = "";
};

} // namespace services::realtime
