/*
 * Compares prices with the player's wallet and takes them out of it. Both ways of paying end in
 * `Pay`, which changes one balance at most.
 */
#include "game/economy/Price.h"

#include "game/persistence/record/UserData.h"

#include <algorithm>

static int BalanceOf(Price::Kind kind) {
    if (!UserData::Available()) return 0;
    const UserData& player = *UserData::Instance();
    switch (kind) {
    case Price::Kind::Coins: return player.FreemiumCurrency();
    case Price::Kind::Gems: return player.PremiumCurrency();
    case Price::Kind::Tickets: return player.EventTickets();
    default: return 0;
    }
}

bool Price::IsUnaffordable() const { return IsFromWallet() && amount > BalanceOf(kind); }

bool Pay(const Price& price) {
    if (price.IsFree()) return true;
    // An amount of -5 would pass the balance check, and subtracting it would add 5 to the wallet.
    if (!price.IsFromWallet() || price.amount < 0 || price.IsUnaffordable()) return false;
    UserData& player = *UserData::Instance();
    if (price.kind == Price::Kind::Coins) player.AddFreemiumCurrency(-price.amount);
    else if (price.kind == Price::Kind::Gems) player.AddPremiumCurrency(-price.amount);
    else player.AddEventTickets(-price.amount);
    return true;
}

int PayUpToBalance(Price price) {
    // With a balance of 30, a price of 50 becomes 30. Money and ads have the balance 0, and `Pay`
    // refuses them, so 0 is returned.
    price.amount = std::min(price.amount, BalanceOf(price.kind));
    return Pay(price) ? price.amount : 0;
}
