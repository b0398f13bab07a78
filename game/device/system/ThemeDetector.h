#pragma once

#include "engine/scene/Component.h"

/// Checks whether the desktop's theme is light or dark, and again whenever the player returns to the game.
class ThemeDetector : public engine::Component {
public:
    enum class SystemTheme { LIGHT = 0, DARK = 1 };

    /// Returns the theme found by the last check.
    static SystemTheme GetTheme();
    /// Raised after every check, even if the theme is the same.
    inline static engine::Event<SystemTheme> OnThemeChange;

    void OnStart() override;
    void OnAppFocus(bool focused) override;
    void OnAppPause(bool paused) override;
};
