#pragma once

#include "game/progression/chests/ChestInfo.h"
#include "game/progression/chests/ChestOrigin.h"

#include <optional>
#include <string>

struct ChestContent;

/// The chests of the catalog, and how they are opened.
namespace Chests {

/// The number by which files know a kind of chest. None when there is no kind of that name.
std::optional<int> ParseChestType(const std::string& name);

/// The picture of that kind of chest, closed.
std::string GetChestSprite(int chestType);
std::string GetChestName(int chestType);

/// The chest of that kind for an arena, or the last one of its kind; none when the catalog has no such kind.
ChestInfo* GetChestInfo(int chestType, int arenaId);

/// Gives the player all that is in the chest. Cards and coins are drawn each time, what the chest names is given once.
ChestContent OpenChest(ChestInfo& chest, int arenaId, bool giveGems, ChestOrigin origin,
                       const std::string& originSuffix = {}, int times = 1);

} // namespace Chests
