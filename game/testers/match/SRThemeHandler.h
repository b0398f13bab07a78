#pragma once

#include "engine/scene/Component.h"

/// By the numbers of the files "EnvironmentTheme_N". One without a file shows the scene's own.
enum class GameTheme {
    Dungeon,
    GreenField,
    Default,
    SkyIsland,
    SnowSkyIsland,
    GrimDarkSkyIsland,
    Halloween,
    Thanksgiving,
    Christmas,
    StPatties,
    Easter,
    Summer,
    GreenScreen
};

/// Dresses the running match anew when a tester chooses another theme or skin.
class SRThemeHandler : public engine::Component {
public:
    inline static bool keepGamePaused = false;   ///< Only kept: the game runs on beneath the panel.
    inline static bool creepSkinChanged = false; ///< In a match of this run.

    void UpdateTheme();
    void UpdateCreepSkin();

    void OnEnable() override;
    void OnDisable() override;
};
