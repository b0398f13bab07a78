#pragma once

struct ExchangeInput;

/// What analytics hear of the card exchange.
namespace Report {

/// Once it is paid.
void Exchanged(const ExchangeInput& input, int card1, int card2, int result);
/// The player wanted to, and couldn't pay.
void ExchangeUnaffordable(const ExchangeInput& input, int card1, int card2);

} // namespace Report
