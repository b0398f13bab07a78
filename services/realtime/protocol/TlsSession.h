#pragma once

#include <memory>
#include <openssl/ssl.h>
#include <string>
#include <string_view>

namespace services::realtime {

/// TLS on a connected socket, in steps that never block and never take long. Unlike asio's stream, it needs no buffers
/// while it is idle, and can move to another thread after the handshake. It doesn't own the socket.
class TlsSession {
public:
    enum class Step {
        Done,
        WantsToRead,  ///< Try again when the socket is readable.
        WantsToWrite, ///< Try again when the socket is writable.
        Closed,       ///< The other end has closed the connection.
        Failed,       ///< The other end violates the TLS protocol, or isn't trusted.
    };

    /// Creates a server's end, unless `BeClient` is called next.
    TlsSession(SSL_CTX& context, int socket);
    TlsSession(const TlsSession&) = delete;

    /// Trusts only the certificate with this fingerprint. Without a fingerprint, trusts what the system trusts for this
    /// host. `service` selects one of the server's services (ALPN). If empty, the server uses its first.
    void BeClient(const std::string& host, std::string fingerprint, std::string_view service);

    Step Handshake();
    /// Appends at most one record.
    Step Read(std::string& bytes);
    /// Writes what it can of `bytes`, and removes that part.
    Step Write(std::string& bytes);

    /// Returns the service that the client has requested. Only valid after the handshake.
    std::string_view Service() const;
    /// Only valid after `Closed` or `Failed`.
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
