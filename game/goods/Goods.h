#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Fields;
}

/// So many of one thing, promised or given. The catalogs of road, pass and events add their own fields.
struct RewardLine {
    std::string rewardType; ///< A name of a `RewardKind`: "Gold", "Gems", "Chest", "Card", ...
    int amount = 0;
    std::string rewardId; ///< Which chest, card, emote or avatar.
    int rewardArena = 0;  ///< Chests hold what this arena offers.
    int uniqueID = 0;     ///< By this the player's record remembers that it was claimed.
    std::string cardPool; ///< Cards come from this pool instead of their usual one.

    static RewardLine Coins(int amount) { return {"Coins", amount}; }
    static RewardLine Gems(int amount) { return {"Gems", amount}; }
    static RewardLine Tickets(int amount) { return {"EventTicket", amount}; }
    static RewardLine Card(int id, int copies) { return {"Card", copies, std::to_string(id)}; }
    /// All copies are of one card, which is drawn when it is given.
    static RewardLine RandomCard(std::string rarity, int copies) { return {"Card", copies, std::move(rarity)}; }
    static RewardLine Emote(int id) { return {"Emote", 1, std::to_string(id)}; }
    static RewardLine Avatar(int id) { return {"Avatar", 1, std::to_string(id)}; }
    static RewardLine Chest(std::string type, int arena) { return {"Chest", 1, std::move(type), arena}; }

    /// Whether it is of the kind that has this name, among others.
    bool Is(std::string_view kind) const;
    /// `rewardId` as a number; -1 when it is none.
    int Id() const;

    void Describe(engine::Fields& f);
};

/// The one value for what is offered, promised, given and shown.
struct Goods : std::vector<RewardLine> {
    using vector::vector;

    void Add(const Goods& more) { insert(end(), more.begin(), more.end()); }
    /// Lines of the same thing become one.
    Goods Merged() const;

    /// The first line of a kind, or none.
    const RewardLine* Find(std::string_view kind) const;
    int AmountOf(std::string_view kind) const;
    int Coins() const { return AmountOf("Coins"); }
    int Gems() const { return AmountOf("Gems"); }
    int Tickets() const { return AmountOf("EventTicket"); }
};
