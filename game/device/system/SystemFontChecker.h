#pragma once

enum class SystemFontSize { Small = 0, Medium = 1, Large = 2, ExtraLarge = 3 };

/// The letters that the user has chosen for his system, as `services::Desktop` last heard. The game keeps its own.
namespace SystemFontChecker {

bool IsAndroidFontBold();
float GetAndroidFontScale();
inline bool IsSystemFontBold() { return IsAndroidFontBold(); }
SystemFontSize GetSystemFontSize(float scale = GetAndroidFontScale());

constexpr bool IsIosFontBold() { return false; }
constexpr float GetIosFontSize() { return 17; }

} // namespace SystemFontChecker
