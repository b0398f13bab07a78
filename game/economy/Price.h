#pragma once

#include <string>

/// What something costs.
struct Price {
    enum class Kind { Free, Coins, Gems, Tickets, Money, Ad };

    Kind kind = Kind::Free;
    int amount = 0;
    std::string money; ///< As the store writes it. Empty until the store has answered.

    static Price Free() { return {}; }
    static Price Coins(int amount) { return {Kind::Coins, amount}; }
    static Price Gems(int amount) { return {Kind::Gems, amount}; }
    static Price Tickets(int amount) { return {Kind::Tickets, amount}; }
    static Price Money(std::string text) { return {Kind::Money, 0, std::move(text)}; }
    static Price Ad() { return {Kind::Ad}; }

    /// Returns whether this is an amount of coins, gems or tickets.
    bool IsFromWallet() const { return kind == Kind::Coins || kind == Kind::Gems || kind == Kind::Tickets; }
    bool IsFree() const { return kind == Kind::Free || (IsFromWallet() && amount == 0); }
    /// Returns whether the wallet contains less than this.
    bool IsUnaffordable() const;

    bool operator==(const Price&) const = default;
};

/// Takes the price out of the player's wallet. Returns false if the wallet contains too little, if the price is
/// negative, or if it is money or an ad. Give the goods in the same frame, so that both are stored together.
[[nodiscard]] bool Pay(const Price& price);

/// Takes the price out of the player's wallet, or everything if the wallet contains less, and returns the amount taken.
/// For stakes, which are due whatever the player has.
int PayUpToBalance(Price price);
