/*
 * Holds the balances of coins, gems and tickets. Adding goes through the setters, which clamp the
 * new balance at 0, save it and then tell listeners, so a negative amount spends but can't lead to
 * debt.
 */
#include "game/persistence/record/topics/Wallet.h"

#include "game/core/utilities/Saturating.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/WalletFields.h"

int Wallet::FreemiumCurrency() const { return Info().wallet.freemiumCurrency; }
int Wallet::PremiumCurrency() const { return Info().wallet.premiumCurrency; }
int Wallet::EventTickets() const { return Info().wallet.eventTickets; }

void Wallet::SetFreemiumCurrency(int coins) {
    // The difference is taken from the clamped balance: setting -20 when there are 30 coins stores
    // 0 and reports -30.
    const int before = std::exchange(Info().wallet.freemiumCurrency, std::max(coins, 0));
    const int now = Info().wallet.freemiumCurrency;
    Save();
    UserData::OnFreemiumChange(now);
    UserData::OnFreemiumDiff(now - before);
}

void Wallet::SetPremiumCurrency(int gems) {
    Info().wallet.premiumCurrency = std::max(gems, 0);
    Save();
    UserData::OnPremiumChange(Info().wallet.premiumCurrency);
}

void Wallet::SetEventTickets(int tickets) {
    Info().wallet.eventTickets = std::max(tickets, 0);
    Save();
    CheckEventTickets();
}

void Wallet::AddFreemiumCurrency(int coins) { SetFreemiumCurrency(SaturatingSum(FreemiumCurrency(), coins)); }
void Wallet::AddPremiumCurrency(int gems) { SetPremiumCurrency(SaturatingSum(PremiumCurrency(), gems)); }
void Wallet::AddEventTickets(int tickets) { SetEventTickets(SaturatingSum(EventTickets(), tickets)); }

// Listeners learn only whether tickets are left, not how many.
void Wallet::CheckEventTickets() const { UserData::OnEventTicketChange(EventTickets() > 0); }
