#pragma once

#include "engine/values/Color.h"
#include "engine/scene/Layout.h"

namespace TDCore {

/// How a match is dressed. Themes are the files "EnvironmentTheme_N" of the bundle "gameboard".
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
    // A theme that doesn't paint its own roads and nodes keeps the plain ones.
    bool showDefaultPaths = false, showDefaultPlatforms = true;

    /// It has all four backgrounds.
    bool ValidateTheme() const;
    /// Red, with an error, for an element that themes have no colour for.
    engine::Color GetElementColour(ColouredElement element) const;
    const engine::TemplateName& GetBackground(bool isCoop, bool isHost) const;

    void Describe(engine::Fields& f);
};

} // namespace TDCore
