#pragma once

#include "services/realtime/limits/Allowance.h"

#include <cstddef>

/// What the room service charges its clients. The unit is the cost of passing on one byte, about ten nanoseconds.
namespace services::realtime::Prices {

/// The limit for each client. A client that exceeds it is cut off. The busiest match needs a tenth of it.
constexpr Allowance::Rate clientAllowance{.perSecond = 150'000, .atOnce = 600'000};
/// Up to this limit, a player's messages in a match get a much larger share of the server's time.
constexpr Allowance::Rate urgentAllowance{.perSecond = 30'000, .atOnce = 100'000};

/// A guest's bytes cost more than a master's, so that no guest can overload the master to get the role.
constexpr double OfMessage(std::size_t bytes, bool isMaster) {
    return 100 + static_cast<double>(bytes) * (isMaster ? 1 : 10);
}

// These are charged in addition to the message itself.
constexpr double properties = 2'000; ///< All properties are copied and measured.
constexpr double entering = 50'000;  ///< The room's state is sent, and a spare line is opened.
constexpr double search = 10'000;    ///< Charged in addition to the two prices below.
constexpr double comparison = 10, listedByte = 4;
constexpr double wrongName = 30'000;

// The next two limits apply to all clients at one address together.
constexpr Allowance::Rate addressSearches{.perSecond = 500'000, .atOnce = 2'000'000};
/// Limits how many room names are tried.
constexpr Allowance::Rate addressGuesses{.perSecond = 2, .atOnce = 120};
/// If others have used up the limit of its address, a client that was already connected can still try two names at
/// once, and then one every ten minutes.
constexpr Allowance::Rate ownGuesses{.perSecond = 1 / 600., .atOnce = 1};

} // namespace services::realtime::Prices
