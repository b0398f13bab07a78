#pragma once

#include "engine/core/Event.h"
#include "game/cards/inventory/InventoryTopic.h"
#include "game/goods/ChestOrigin.h"
#include "game/goods/Goods.h"

#include <string>
#include <utility>
#include <vector>

struct ChestInfo;
struct RarityInfo;

/// The contents of one or more opened chests.
struct ChestContent {
    int coins = 0, gems = 0;
    std::vector<std::pair<const PlayerInfoStatic*, int /*copies*/>> cards;
    std::vector<int> specialCards; ///< Ids of the cards that weren't drawn at random.
    std::vector<int> newCards;     ///< Ids of the cards that the player didn't own before.
    Goods goods;                   ///< Everything that the player has received.

    void Add(const PlayerInfoStatic& card, int copies);
};

/// Rolls the contents of chests, and gives them to the player.
class ChestRolls : InventoryTopic {
public:
    explicit ChestRolls(Inventory& inventory) : InventoryTopic(inventory) {}

    struct Bonus {
        int card = 0, copies = 0;
        bool replacesDrawn = false;
    };
    /// Set by the lessons. Returns the cards that a lesson adds to the chest that is being opened.
    inline static std::function<std::vector<Bonus>(const ChestInfo&)> bonusCards;

    /// Opens a chest, or several of the same kind. The cards are sorted for the reveal, common ones first.
    ChestContent AddCardsAtRandom(ChestInfo& chest, bool giveGems, int arenaId, int typeOfCards,
                                  Chests::ChestOrigin origin, const std::string& originSuffix = {}, int openTimes = 1);

    /// Raised for each chest that was opened.
    inline static engine::Event<const ChestInfo&, const ChestContent&, int /*arena*/, const std::string& /*origin*/>
        onRolled;

private:
    ChestContent RollChestOpen(ChestInfo chest, bool giveGems, int arenaId, int typeOfCards,
                               Chests::ChestOrigin origin);
    void Give(ChestContent& content, const PlayerInfoStatic& card, int copies);
    void AddCardsByType(const ChestInfo& chest, ChestContent& content, int arenaId, const RarityInfo& rarity,
                        Chests::ChestOrigin origin);
    /// Spreads copies over some of the cards in `from`, and removes those from the list.
    void AddCardsToChest(ChestContent& content, int copies, int split, std::vector<const PlayerInfoStatic*>& from);
};
