#pragma once

namespace services {

/// Why a service has no answer.
enum class Failure {
    None,
    Unreachable, ///< No connection, no answer in time, or the service is out of order. A write may still have happened.
    Refused,     ///< The rules don't allow it, and never will: somebody else's row, a name that is taken, bad JSON.
    Missing,     ///< What was named isn't there.
    Conflict,    ///< A condition of the write didn't hold. Nothing was written.
    TooOften,    ///< It may work again in a while.
    WrongLogin,  ///< An unknown e-mail address or a wrong password: nobody is told which.
    LoginTaken,  ///< The e-mail address is registered, or the login belongs to another account.
    BadEmail,
    BadPassword, ///< Not 8 to 128 characters.
};

} // namespace services
