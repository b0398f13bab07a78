#pragma once

#include "services/backend/Caller.h"
#include "services/backend/accounts/Accounts.h"
#include "services/backend/protocol/Messages.h"

namespace services::backend {

/// The connection has ended. It comes behind its last request, which is still served.
struct ConnectionEnded {};

/// Something for the database's thread to do.
struct Job {
    ClientId client = 0;
    int id = 0;
    std::variant<Question, PasswordCheck, ConnectionEnded> task;
    std::string address;
    std::size_t bytes = 0; ///< That it holds while it waits.

    /// The connection's next job must wait for another transaction: it would take the former caller's locks.
    bool ChangesCaller() const;
};

/// For a connection: a message, or the reason to cut it off.
struct Outgoing {
    ClientId client = 0;
    std::string bytes;
    bool cutsOff = false;
};

} // namespace services::backend
