#pragma once

namespace services {

/// The reason why a service call failed.
enum class Failure {
    None,
    Unreachable, ///< No connection, no answer in time, or a broken service. A write may still have happened.
    Refused,     ///< Forbidden by the rules: another player's row, a taken name, invalid JSON.
    Missing,     ///< The requested thing doesn't exist.
    Conflict,    ///< A condition of the write wasn't met. Nothing was written.
    TooOften,    ///< Too many requests. The call may work again later.
    WrongLogin,  ///< Unknown e-mail address or wrong password. Callers aren't told which.
    LoginTaken,  ///< The e-mail address is registered, or the login belongs to another account.
    BadEmail,
    BadPassword, ///< Shorter than 8 or longer than 128 characters.
};

} // namespace services
