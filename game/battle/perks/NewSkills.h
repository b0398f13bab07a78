#pragma once

class PlayerInfoStatic;

/// Remembers cards whose upgrade has unlocked a skill that the player hasn't seen yet.
namespace NewSkills {
bool Has(const PlayerInfoStatic& card);
void OnViewed(const PlayerInfoStatic& card);
} // namespace NewSkills
