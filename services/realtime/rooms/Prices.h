#pragma once

#include "services/realtime/limits/Allowance.h"

#include <cstddef>

/// What the room service charges. The unit is one byte that it passes on, about ten nanoseconds of its thread.
namespace services::realtime::Prices {

/// Of one client, who is cut off beyond it. The fullest match needs a tenth.
constexpr Allowance::Rate clientAllowance{.perSecond = 150'000, .atOnce = 600'000};
/// So much of a player's messages in a match is served before everything else.
constexpr Allowance::Rate urgentAllowance{.perSecond = 30'000, .atOnce = 100'000};

/// A guest's bytes weigh more than a master's: none may be able to choke his master and so get the role.
constexpr double OfMessage(std::size_t bytes, bool isMaster) {
    return 100 + static_cast<double>(bytes) * (isMaster ? 1 : 10);
}

// Besides the message itself.
constexpr double properties = 2'000; ///< All of them are copied and measured.
constexpr double entering = 50'000;  ///< Both players are told everything, and a spare line is opened.
constexpr double search = 10'000;    ///< And each comparison, and each byte of a list.
constexpr double comparison = 10, listedByte = 4;
constexpr double wrongName = 30'000;

// Of all clients at one address together. Their requests are refused beyond these.
constexpr Allowance::Rate addressSearches{.perSecond = 500'000, .atOnce = 2'000'000};
/// In names that were tried: going through all room codes takes days.
constexpr Allowance::Rate addressGuesses{.perSecond = 2, .atOnce = 120};
/// Each client may always try as many, whatever his neighbours have. An invitation is looked up twice.
constexpr Allowance::Rate ownGuesses{.perSecond = 0.1, .atOnce = 1};

} // namespace services::realtime::Prices
