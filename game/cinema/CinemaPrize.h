#pragma once

#include "game/goods/Goods.h"
#include "game/persistence/record/fields/CinemaFields.h"

#include <optional>

struct ChestInfo;

/// Interprets the entries of the cinema.
namespace CinemaPrize {

inline constexpr std::string_view strike = "Strike";
inline constexpr const char* hiddenId = "DefaultEntryIgnore";

inline bool IsHidden(const CinemaEntry& entry) { return entry.Id == hiddenId || entry.Type.empty(); }
inline bool IsStrike(const CinemaEntry& entry) { return entry.Type == strike; }
inline bool IsChest(const CinemaEntry& entry) { return entry.Type == "Chest" || entry.Type == "ChestLegendary"; }
inline bool IsClaimable(const CinemaEntry& entry) { return entry.Unlocked && !entry.Claimed; }
/// Returns whether the entry is an amount of coins, gems or copies of a card.
bool IsCounted(const CinemaEntry& entry);

/// Returns nothing for strikes and unreadable entries.
std::optional<RewardLine> LineOf(const CinemaEntry& entry);
/// Returns nullptr if the catalog has no chest of this type.
const ChestInfo* ChestOf(const RewardLine& line);

} // namespace CinemaPrize
