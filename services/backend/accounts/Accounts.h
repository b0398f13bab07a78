#pragma once

#include "services/backend/Caller.h"
#include "services/backend/accounts/Passwords.h"
#include "services/backend/protocol/Messages.h"

namespace services::backend {

/// A password on its way: from the database's thread to the one for passwords, and back.
struct PasswordCheck {
    LogIn request;
    std::string hash; ///< The login's, if there is one; afterwards also that of a login to be made.
    bool matches = false;

    /// The slow part. It takes as long for an unknown address as for a known one.
    void Run(const Passwords::Effort& effort);
};

/// A login is an e-mail address with a password. It gives codes, and a code gives the login's account, which holds the
/// saves. All of these throw a `RefusedRequest`.
namespace Accounts {

/// All that changes a login or an account holds this lock.
constexpr const char* lock = "accounts";

PasswordCheck Begin(Context& context, const LogIn& request);
Reply Serve(Context& context, const PasswordCheck& checked);
Reply Serve(Context& context, const LogInAgain& request);
Reply Serve(Context& context, const SignInTo& request);
Reply Serve(Context& context, const EndToken& request);
Reply Serve(Context& context, const ChangeAccount& request);

/// For who has forgotten his. His devices stay signed in.
void ChangePassword(Store& store, const std::string& email, const std::string& hash);

/// Another program may have ended the caller's token, or deleted his account, a moment ago.
void RequireStillSignedIn(Context& context);

} // namespace Accounts
} // namespace services::backend
