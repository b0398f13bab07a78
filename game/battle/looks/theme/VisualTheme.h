#pragma once

#include "engine/scene/Layout.h"
#include "engine/values/Color.h"

namespace TDCore {

/// The look of a match. Themes are the files "EnvironmentTheme_N" in the bundle "gameboard".
struct VisualTheme {
    enum class ColouredElement {
        BaseTile,
        BaseTileBorder,
        BaseTileGlow,
        Platform,
        UIPanel,
        UITransparentPanel,
        BossBar,
        UIUpgradePanelDisabled,
        Background,
        BackgroundGradient,
        CommonGlow,
        TowerBackground,
        TowerStarGlow,
    };

    engine::TemplateName pvpBackgroundPrefab, pvpBackgroundGuestPrefab, coopBackgroundPrefab, coopBackgroundGuestPrefab;
    engine::Color uiPanelColour, uiTransparentPanelColour, bossBarBackgroundColour, uiUpgradePanelDisabledColour;
    engine::Color commonGlow;
    float middleBarOffset = 0, guestMiddleBarOffset = 0;
    // A theme that doesn't draw its own roads and nodes keeps the default ones.
    bool showDefaultPaths = false, showDefaultPlatforms = true;

    /// Returns whether the theme has all four backgrounds.
    bool ValidateTheme() const;
    /// Returns red and logs an error if themes have no colour for this element.
    engine::Color GetElementColour(ColouredElement element) const;
    const engine::TemplateName& GetBackground(bool isCoop, bool isHost) const;

    void Describe(engine::Fields& f);
};

} // namespace TDCore
