/*
 * Reads and changes coins, gems and event tickets. Each Add method works out a new total and
 * passes it to the setter, which turns negative amounts into 0, calls Save and only then raises
 * the event.
 */
#include "game/persistence/record/Wallet.h"

#include "game/persistence/Saturating.h"
#include "game/persistence/record/UserData.h"

int Wallet::FreemiumCurrency() const { return Info().freemiumCurrency; }
int Wallet::PremiumCurrency() const { return Info().premiumCurrency; }
int Wallet::EventTickets() const { return Info().eventTickets; }

void Wallet::SetFreemiumCurrency(int coins) {
    // Keeps the old amount so that the reported difference is what really changed: with 100 coins,
    // setting -20 stores 0 and reports -100.
    const int before = std::exchange(Info().freemiumCurrency, std::max(coins, 0));
    const int now = Info().freemiumCurrency;
    Save();
    UserData::OnFreemiumChange(now);
    UserData::OnFreemiumDiff(now - before);
}

void Wallet::SetPremiumCurrency(int gems) {
    Info().premiumCurrency = std::max(gems, 0);
    Save();
    UserData::OnPremiumChange(Info().premiumCurrency);
}

void Wallet::SetEventTickets(int tickets) {
    Info().eventTickets = std::max(tickets, 0);
    Save();
    CheckEventTickets();
}

void Wallet::AddFreemiumCurrency(int coins) { SetFreemiumCurrency(SaturatingSum(FreemiumCurrency(), coins)); }
void Wallet::AddPremiumCurrency(int gems) { SetPremiumCurrency(SaturatingSum(PremiumCurrency(), gems)); }
void Wallet::AddEventTickets(int tickets) { SetEventTickets(SaturatingSum(EventTickets(), tickets)); }

void Wallet::CheckEventTickets() const { UserData::OnEventTicketChange(EventTickets() > 0); }
