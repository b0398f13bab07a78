#pragma once

#include <string>

class LocalizedTMPro;

namespace TextStyles {

/// Shows a player's name: as its owner wrote it, without tags, and in gold for a VIP. Every place that names a player
/// uses it.
void ShowUsername(LocalizedTMPro& label, const std::string& name, bool isVip);

/// A player's name as a value of a sentence: `{"txtWelcomeName", {TextStyles::UsernameInText(name)}}`.
std::string UsernameInText(const std::string& name);

} // namespace TextStyles
