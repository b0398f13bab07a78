#pragma once

struct ExchangeInput;

/// Analytics reports about the card exchange.
namespace Report {

/// Call this once the exchange has been paid.
void Exchanged(const ExchangeInput& input, int card1, int card2, int result);
/// Call this when the player wanted to exchange cards but couldn't pay.
void ExchangeUnaffordable(const ExchangeInput& input, int card1, int card2);

} // namespace Report
