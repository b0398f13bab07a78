#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Fields;
}

/// An amount of one thing, promised or given. The trophy road, pass and event catalogs add fields of their own.
struct RewardLine {
    std::string rewardType; ///< A name of a `RewardKind`: "Gold", "Gems", "Chest", "Card", ...
    int amount = 0;
    std::string rewardId; ///< Which chest, card, emote or avatar. For a random card, its rarity.
    int rewardArena = 0;  ///< Chests contain what this arena offers.
    int uniqueID = 0;     ///< Identifies the reward in the player's list of claims.
    std::string cardPool; ///< Cards come from this pool instead of their usual one.

    static RewardLine Coins(int amount) { return {"Coins", amount}; }
    static RewardLine Gems(int amount) { return {"Gems", amount}; }
    static RewardLine Tickets(int amount) { return {"EventTicket", amount}; }
    static RewardLine Card(int id, int copies) { return {"Card", copies, std::to_string(id)}; }
    /// All copies are of the same card, which is drawn when the reward is given.
    static RewardLine RandomCard(std::string rarity, int copies) { return {"Card", copies, std::move(rarity)}; }
    static RewardLine Emote(int id) { return {"Emote", 1, std::to_string(id)}; }
    static RewardLine Avatar(int id) { return {"Avatar", 1, std::to_string(id)}; }
    static RewardLine Chest(std::string type, int arena) { return {"Chest", 1, std::move(type), arena}; }

    /// Returns whether the reward is of the kind with this name. A kind can have several names.
    bool Is(std::string_view kind) const;
    /// Returns `rewardId` as a number, or -1 if it isn't one.
    int Id() const;

    void Describe(engine::Fields& f);
};

/// A list of goods that are offered, promised, given or shown.
struct Goods : std::vector<RewardLine> {
    using vector::vector;

    void Add(const Goods& more) { insert(end(), more.begin(), more.end()); }
    /// Returns the goods with all lines for the same thing combined.
    Goods Merged() const;

    /// Returns the first line of a kind, or nullptr.
    const RewardLine* Find(std::string_view kind) const;
    int AmountOf(std::string_view kind) const;
    int Coins() const { return AmountOf("Coins"); }
    int Gems() const { return AmountOf("Gems"); }
    int Tickets() const { return AmountOf("EventTicket"); }
};
