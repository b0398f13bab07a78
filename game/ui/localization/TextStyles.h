#pragma once

#include <string>

class LocalizedTMPro;

namespace TextStyles {

/// Shows a player's name without interpreting markup in it, and in gold for a VIP.
void ShowUsername(LocalizedTMPro& label, const std::string& name, bool isVip);

/// Returns a player's name for use as a value in a sentence: `{"txtWelcomeName", {TextStyles::UsernameInText(name)}}`.
std::string UsernameInText(const std::string& name);

} // namespace TextStyles
