#pragma once

#include <string>
#include <string_view>

/// Nicknames of an adjective, a noun and two digits. Players and bots (`AI`) draw from different words, which lie in
/// resources/Names.
namespace NameGenerator {

inline constexpr int MaxBotNameLen = 16;

/// One that fits the length and offends nobody.
std::string GenerateName(int maxLength, bool AI);
/// One of the bots' ready-made names.
std::string Nickname();

/// A bad word is in it somewhere, in whatever case, and not only as a part of a harmless one.
bool IsObjectionable(const std::string& name);
bool CanBeBotName(std::string_view name);
/// The name alone decides, so that a bot is the same in the match and wherever he is met again.
bool AiNameIsVip(std::string_view name, float vipChance);

} // namespace NameGenerator
