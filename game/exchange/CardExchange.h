#pragma once

#include "engine/core/DateTime.h"
#include "game/exchange/ExchangeSettings.h"

/// The Magical Exchange: on one day of the week, players can pay to turn copies of cards of one rarity into copies of
/// another card. They only give away copies: the cards stay in their collection, at the same level.
namespace CardExchange {

using Cards = std::vector<const PlayerInfoStatic*>;

bool IsExchangeEnabled();
struct Opening {
    bool isOpen;
    engine::DateTime until; ///< When the exchange closes or, if it is closed, when it opens.
};
Opening IsExchangeOpen();
int RemainingExchanges();

/// Returns the cards that the player can give, rarest first. Returns nothing if there is only one such card, and it
/// can't fill both slots.
Cards GetExchangeablePlayers();
/// Returns the cards that the preview shows for one or two chosen cards.
Cards PossibleResults(const Cards& chosen);

enum class Outcome { Done, Closed, NoneLeft, TooFewCopies, Unaffordable, NoResult };
struct Result {
    Outcome outcome;
    const PlayerInfoStatic* card = nullptr;
};
/// Checks all conditions again. Either the player pays, gets the card and has one exchange less, or nothing changes.
Result Exchange(const PlayerInfoStatic& card1, const PlayerInfoStatic& card2);

/// Updates the reminder for the next open day.
void ScheduleReminder();

} // namespace CardExchange
