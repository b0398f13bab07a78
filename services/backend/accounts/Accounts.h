#pragma once

#include "services/backend/Caller.h"
#include "services/backend/accounts/Passwords.h"
#include "services/backend/protocol/Messages.h"

namespace services::backend {

/// A password to check. It goes from the database thread to the password thread, and back.
struct PasswordCheck {
    LogIn request;
    std::string hash; ///< The login's password hash, or empty if there is no such login. `Run` sets it for new logins.
    bool matches = false;

    /// Checks or hashes the password, which is slow. Takes as long for an unknown address as for a known one.
    void Run(const Passwords::Effort& effort);
};

/// A login is an e-mail address with a password. Logging in returns a code, which signs in to the login's account. The
/// account owns the saves. Invalid requests throw `RefusedRequest`.
namespace Accounts {

/// The name of the lock for changes to logins and accounts.
constexpr const char* lock = "accounts";

PasswordCheck Begin(Context& context, const LogIn& request);
Reply Serve(Context& context, const PasswordCheck& checked);
Reply Serve(Context& context, const LogInAgain& request);
Reply Serve(Context& context, const SignInTo& request);
Reply Serve(Context& context, const EndToken& request);
Reply Serve(Context& context, const ChangeAccount& request);

/// Sets a new password for a player who has forgotten theirs, and signs out all devices. One of them may belong to
/// someone who knew the old password, or who registered the address before its owner did.
void ChangePassword(Store& store, const std::string& email, const std::string& hash);

/// Throws if the caller's token was revoked or their account was deleted.
void RequireStillSignedIn(Context& context);

} // namespace Accounts
} // namespace services::backend
