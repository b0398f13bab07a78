#pragma once

#include "services/backend/Caller.h"
#include "services/backend/accounts/Accounts.h"
#include "services/backend/protocol/Messages.h"

namespace services::backend {

/// Marks the end of a connection. It is queued behind the connection's last request.
struct ConnectionEnded {};

/// A job for the backend's threads.
struct Job {
    ClientId client = 0;
    int id = 0;
    std::variant<Question, PasswordCheck, ConnectionEnded> task;
    std::string address;
    std::size_t bytes = 0;       ///< Memory that the job uses while it waits.
    std::int64_t receivedMs = 0; ///< In the backend's time.

    /// Returns whether the job may change the caller's identity. The connection's next job then needs another
    /// transaction, because the locks depend on the caller.
    bool ChangesCaller() const;
};

/// A message for a connection, or the reason to cut it off.
struct Outgoing {
    ClientId client = 0;
    std::string bytes;
    bool cutsOff = false;
};

} // namespace services::backend
