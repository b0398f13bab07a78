#pragma once

#include "engine/core/Event.h"
#include "game/cards/chests/ChestRolls.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/goods/ChestOrigin.h"

/// A chest whose contents the player has just been given.
struct OpenedChest {
    ChestInfo chest;
    ChestContent content;
    bool skipsReveal = false; ///< All of it is to be shown at once.
};

/// The chests of the catalog, and how they are opened.
namespace Chests {

/// The chest of that kind for an arena, or the last one of its kind; none when the catalog has no such kind.
const ChestInfo* GetChestInfo(ChestType type, int arenaId);
/// The first of its kind.
const ChestInfo* GetChestInfo(ChestType type);
/// Always with a name and a price, whatever the catalog lacks.
const GoalChestInfo& GetGoalChestInfo();
const DailyDealInfo& GetDailyDealInfo();

/// This version of the game knows all that the chest names. No other is sold; one that was won, or comes as a reward,
/// opens as if it named only what is known.
bool IsKnown(const ChestInfo& chest);

/// Gives the player all that is in the chest. Cards and coins are drawn each time, what the chest names is given once.
/// Take what it costs in the same frame: then both are stored together.
ChestContent OpenChest(ChestInfo chest, int arenaId, bool giveGems, ChestOrigin origin,
                       const std::string& originSuffix = {}, int times = 1);
inline engine::Event<> OnOpening; ///< Nothing of it is given yet.
inline engine::Event<const OpenedChest&> OnOpened;

/// Sells a chest for gems, and opens it without any. False when the player can't pay, or the game lacks it.
bool PurchaseChest(const ChestInfo& offered, int price, bool isDailyDeal);

/// While one lives, opened chests aren't revealed item by item: for who opens several.
class SkipChestOpening {
public:
    SkipChestOpening();
    ~SkipChestOpening();
    SkipChestOpening(const SkipChestOpening&) = delete;
};

/// The player was told that all slots are full, and none has been free since.
inline bool chestsFullReminderShown = false;

} // namespace Chests
