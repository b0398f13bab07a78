// Coins, gems and event tickets as rewards.

#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"

namespace {

// Fills in what the wallet rewards have in common. `kind.names` must not be empty: its first name
// is the one that given lines carry, so a line named "Gold" is given as "Coins".
RewardKind WalletKind(RewardKind kind, void (Wallet::*add)(int), RewardLook look) {
    kind.prepare = [add, name = kind.names.front()](const RewardLine& line, RewardSource) -> RewardKind::Give {
        // The empty function makes the line invalid, so a negative reward can't take anything out
        // of the wallet.
        if (line.amount < 0) return {};
        // Holds copies, because it runs after `prepare` has returned. An amount of 0 is valid, but
        // leaves the wallet alone and gives no lines.
        return [add, given = RewardLine{name, line.amount}] {
            if (given.amount == 0) return Goods();
            (*UserData::Instance().*add)(given.amount);
            return Goods{given};
        };
    };
    kind.look = [look = std::move(look)](const RewardLine&) { return look; };
    return kind;
}

const RegisteredReward registeredCoins(WalletKind({.names = {"Coins", "Gold"}}, &Wallet::AddFreemiumCurrency,
                                                  {RewardType::Gold, "Icons/coin", "txtCoins", "<sprite=1>"}));

const RegisteredReward registeredGems(WalletKind({.names = {"Gems", "Gem"}}, &Wallet::AddPremiumCurrency,
                                                 {RewardType::Gem, "Icons/gem", "txtGems", "<sprite=0>"}));

const RegisteredReward registeredTickets(
    WalletKind({.names = {"EventTicket"}, .popupTitle = "txtEventTicketTitle", .popupHint = "useTicketToEnterEvents"},
               &Wallet::AddEventTickets, {RewardType::EventTicket, "Icons/ticket", "txtEventTickets", "<sprite=12>"}));

} // namespace
