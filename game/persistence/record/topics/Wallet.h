#pragma once

#include "game/persistence/record/RecordTopic.h"

/// What the player can spend: coins, gems and event tickets.
class Wallet : RecordTopic {
public:
    explicit Wallet(UserData& user) : RecordTopic(user) {}

    int FreemiumCurrency() const; ///< Coins.
    int PremiumCurrency() const;  ///< Gems.
    int EventTickets() const;
    // Numbers below 0 count as 0.
    void SetFreemiumCurrency(int coins);
    void SetPremiumCurrency(int gems);
    void SetEventTickets(int tickets);

    // Sums stop at the largest number instead of overflowing.
    void AddFreemiumCurrency(int coins);
    void AddPremiumCurrency(int gems);
    void AddEventTickets(int tickets);

    /// Raises `OnEventTicketChange`.
    void CheckEventTickets() const;
};
