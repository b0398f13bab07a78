#pragma once

#include "game/battle/match/MatchDescription.h"
#include "services/realtime/protocol/RoomState.h"

#include <optional>
#include <span>

/// One side of a match, as its player presents it to the other player in their room.
namespace PlayerProperties {

/// Sets what the other player in the next room will learn about this player.
void Publish(const MatchSide& side);

/// Returns nothing unless the player has five different, existing cards at valid levels. Replaces profile values that
/// are missing or impossible.
std::optional<MatchSide> Read(const services::realtime::Player& player);

/// Returns the id of the duel in this room, or an empty string if its creator's game hasn't sent a valid one.
std::string DuelId();

std::vector<int> SkillsOf(const MatchSide& side);
/// Gives this side's cards their perks from `skills`. Ignores perks that don't exist or belong to other cards.
void SetSkills(MatchSide& side, std::span<const int> skills);

} // namespace PlayerProperties
