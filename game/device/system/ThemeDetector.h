#pragma once

#include "engine/scene/Component.h"

/// Tells whether the desktop is light or dark: at its start, and whenever the player comes back to the game.
class ThemeDetector : public engine::Component {
public:
    enum class SystemTheme { LIGHT = 0, DARK = 1 };

    /// As of the last check.
    static SystemTheme GetTheme();
    /// After every check, also when the theme is the same.
    inline static engine::Event<SystemTheme> OnThemeChange;

    void OnStart() override;
    void OnAppFocus(bool focused) override;
    void OnAppPause(bool paused) override;
};
