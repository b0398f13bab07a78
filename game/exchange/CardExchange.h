#pragma once

#include "engine/core/DateTime.h"
#include "game/exchange/ExchangeSettings.h"

/// The Magical Exchange: on one day of the week, copies of two cards of a rarity and a price become copies of a third.
/// Only copies go; the two cards stay the player's, at their levels.
namespace CardExchange {

using Cards = std::vector<const PlayerInfoStatic*>;

bool IsExchangeEnabled();
struct Opening {
    bool isOpen;
    engine::DateTime until; ///< When it closes, or opens.
};
Opening IsExchangeOpen();
int RemainingExchanges();

/// Those of which he has enough, the rarest first. Empty when they couldn't make one exchange.
Cards GetExchangeablePlayers();
/// What one or two chosen cards may become.
Cards PossibleResults(const Cards& chosen);

enum class Outcome { Done, Closed, NoneLeft, TooFewCopies, Unaffordable, NoResult };
struct Result {
    Outcome outcome;
    const PlayerInfoStatic* card = nullptr;
};
/// Checks everything again. Price, cards and count change together, or nothing does.
Result Exchange(const PlayerInfoStatic& card1, const PlayerInfoStatic& card2);

/// Renews the reminder of the next open day.
void ScheduleReminder();

} // namespace CardExchange
