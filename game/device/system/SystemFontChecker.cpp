/*
 * Reports the font settings last read from the desktop, and sorts a scale into four sizes.
 */
#include "game/device/system/SystemFontChecker.h"

#include "services/device/Desktop.h"

bool SystemFontChecker::IsAndroidFontBold() { return services::Desktop::Known().isFontBold; }
float SystemFontChecker::GetAndroidFontScale() { return services::Desktop::Known().fontScale; }

// A scale of 0.9 is already `Medium`, while 1.15 is still `Medium`.
SystemFontSize SystemFontChecker::GetSystemFontSize(float scale) {
    if (scale < 0.9f) return SystemFontSize::Small;
    if (scale <= 1.15f) return SystemFontSize::Medium;
    return scale <= 1.3f ? SystemFontSize::Large : SystemFontSize::ExtraLarge;
}
