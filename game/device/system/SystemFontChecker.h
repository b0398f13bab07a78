#pragma once

enum class SystemFontSize { Small = 0, Medium = 1, Large = 2, ExtraLarge = 3 };

/// The font settings of the player's system, as `services::Desktop` last read them. The game keeps its own fonts.
namespace SystemFontChecker {

bool IsAndroidFontBold();
float GetAndroidFontScale();
inline bool IsSystemFontBold() { return IsAndroidFontBold(); }
SystemFontSize GetSystemFontSize(float scale = GetAndroidFontScale());

constexpr bool IsIosFontBold() { return false; }
constexpr float GetIosFontSize() { return 17; }

} // namespace SystemFontChecker
