#pragma once

#include "engine/core/Event.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/cards/chests/ChestRolls.h"
#include "game/goods/ChestOrigin.h"

/// A chest whose contents the player has just received.
struct OpenedChest {
    ChestInfo chest;
    ChestContent content;
    bool skipsReveal = false; ///< Whether everything is shown at once.
};

/// The chests of the catalog, and how they are opened.
namespace Chests {

/// Returns the chest of this type for an arena, or the last one of its type if there is none. Returns nullptr if the
/// catalog has no such type.
const ChestInfo* GetChestInfo(ChestType type, int arenaId);
/// Returns the first chest of this type.
const ChestInfo* GetChestInfo(ChestType type);
/// The goal chest always has a name and a price, even if the catalog lacks them.
const GoalChestInfo& GetGoalChestInfo();
const DailyDealInfo& GetDailyDealInfo();

/// Returns whether this version of the game can give what the chest offers. Other chests aren't sold. If the player has
/// won one or gets it as a reward, it opens without the unknown contents.
bool IsKnown(const ChestInfo& chest);

/// Gives the player the contents of a chest. If `times` is above 1, cards and currencies are drawn that many times, but
/// tickets, emotes and avatars are given only once. Take the price in the same frame, so that both are saved together.
ChestContent OpenChest(ChestInfo chest, int arenaId, bool giveGems, ChestOrigin origin,
                       const std::string& originSuffix = {}, int times = 1);
inline engine::Event<> OnOpening; ///< Raised before the contents of a chest are given.
inline engine::Event<const OpenedChest&> OnOpened;

/// Sells a chest for gems, and opens it without the gems in it. Returns false if the player can't pay or the game
/// doesn't know its contents.
bool PurchaseChest(const ChestInfo& offered, int price, bool isDailyDeal);

/// While an object of this class exists, opened chests aren't revealed item by item. For code that opens several.
class SkipChestOpening {
public:
    SkipChestOpening();
    ~SkipChestOpening();
    SkipChestOpening(const SkipChestOpening&) = delete;
};

/// Whether the player has been told that all slots are full. Opening a chest from a slot resets this.
inline bool chestsFullReminderShown = false;

} // namespace Chests
