#pragma once

class PlayerInfoStatic;

/// Cards whose upgrade has brought a skill that the player hasn't seen yet.
namespace NewSkills {
bool Has(const PlayerInfoStatic& card);
void OnViewed(const PlayerInfoStatic& card);
} // namespace NewSkills
