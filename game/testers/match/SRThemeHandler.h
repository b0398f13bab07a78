#pragma once

#include "engine/scene/Component.h"

/// Numbered like the files "EnvironmentTheme_N". A theme without a file shows the scene's own look.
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

/// Updates the look of the running match when a tester applies another theme or skin.
class SRThemeHandler : public engine::Component {
public:
    inline static bool keepGamePaused = false;   ///< Only stored: the game always continues beneath the panel.
    inline static bool creepSkinChanged = false; ///< Whether a skin was changed in a match since the game started.

    void UpdateTheme();
    void UpdateCreepSkin();

    void OnEnable() override;
    void OnDisable() override;
};
