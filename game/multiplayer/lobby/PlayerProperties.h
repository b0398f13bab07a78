#pragma once

#include "game/battle/match/MatchDescription.h"
#include "services/realtime/protocol/RoomState.h"

#include <optional>
#include <span>

/// A side of a match, as its player shows it to the other one in their room.
namespace PlayerProperties {

/// What the next room will learn of the player.
void Publish(const MatchSide& side);

/// None unless he brings five different cards that exist, at levels that they can have. Of his profile, what is
/// missing or can't be true is left at its least.
std::optional<MatchSide> Read(const services::realtime::Player& player);

std::vector<int> SkillsOf(const MatchSide& side);
/// Keeps only the card perks that exist and belong to a card of his.
void SetSkills(MatchSide& side, std::span<const int> skills);

} // namespace PlayerProperties
