#pragma once

#include <string>
#include <string_view>

/// Creates nicknames. The words for them are in resources/Names, with separate lists for bots (`AI`).
namespace NameGenerator {

inline constexpr int MaxBotNameLen = 16;

/// Returns a name that isn't offensive. It may be longer than a very short `maxLength`.
std::string GenerateName(int maxLength, bool AI);
/// Returns one of the ready-made names for bots.
std::string Nickname();

/// Returns whether the name contains an offensive word, in upper or lower case. Words that are only part of a harmless
/// one don't count.
bool IsObjectionable(const std::string& name);
bool CanBeBotName(std::string_view name);
/// Returns whether a bot with this name has the season's pass. This depends on the name, so that the bot stays the same
/// when the player sees it again.
bool AiNameIsVip(std::string_view name, float vipChance);

} // namespace NameGenerator
