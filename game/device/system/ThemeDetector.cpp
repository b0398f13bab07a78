/*
 * Asks the desktop for its theme at the start and on each return to the game, then tells
 * listeners.
 */
#include "game/device/system/ThemeDetector.h"

#include "services/device/Desktop.h"

static const engine::Registered<ThemeDetector> registeredThemeDetector;

static void CheckSystemTheme() {
    // The theme is read inside the callback, because before the answer `GetTheme` still gives the
    // previous one.
    services::Desktop::Ask([] {
        engine::Log::Info("Current Device theme: {}", engine::NameOf(ThemeDetector::GetTheme()));
        ThemeDetector::OnThemeChange(ThemeDetector::GetTheme());
    });
}

ThemeDetector::SystemTheme ThemeDetector::GetTheme() {
    return services::Desktop::Known().isDark ? SystemTheme::DARK : SystemTheme::LIGHT;
}

void ThemeDetector::OnStart() {
    object->name = "ThemeChangeListener";
    CheckSystemTheme();
}

void ThemeDetector::OnAppFocus(bool focused) {
    if (focused) CheckSystemTheme();
}

// Focus and resuming each start a check, so one return may raise the event twice.
void ThemeDetector::OnAppPause(bool paused) {
    if (!paused) CheckSystemTheme();
}
