#pragma once

#include <string>

/// What something costs.
struct Price {
    enum class Kind { Free, Coins, Gems, Tickets, Money, Ad };

    Kind kind = Kind::Free;
    int amount = 0;
    std::string money; ///< As the store writes it. Empty while the store hasn't told.

    static Price Free() { return {}; }
    static Price Coins(int amount) { return {Kind::Coins, amount}; }
    static Price Gems(int amount) { return {Kind::Gems, amount}; }
    static Price Tickets(int amount) { return {Kind::Tickets, amount}; }
    static Price Money(std::string text) { return {Kind::Money, 0, std::move(text)}; }
    static Price Ad() { return {Kind::Ad}; }

    /// Coins, gems or tickets.
    bool IsFromWallet() const { return kind == Kind::Coins || kind == Kind::Gems || kind == Kind::Tickets; }
    bool IsFree() const { return kind == Kind::Free || (IsFromWallet() && amount == 0); }
    /// The wallet holds less than this.
    bool IsUnaffordable() const;

    bool operator==(const Price&) const = default;
};

/// Takes the price out of the player's wallet. Refuses an overdraft, a negative price, and what the wallet can't
/// settle: money and ads. Give the goods in the same frame, and both are stored together.
[[nodiscard]] bool Pay(const Price& price);

/// For a stake that is due whatever the player has: takes as much of it as there is, and answers how much that was.
int PayUpToBalance(Price price);
