#pragma once

#include "game/battle/looks/theme/VisualTheme.h"
#include "game/core/singletons/SceneSingleton.h"

#include <optional>
#include <vector>

namespace engine {
class RectTransform;
} // namespace engine

namespace TDCore {

/// Dresses the match in the theme that the settings name. Backgrounds go below its object.
class ThemeController : public SceneSingleton<ThemeController> {
public:
    std::vector<engine::Ref<engine::SceneObject>> spritePaths, basePlatforms; ///< The plain roads and nodes.
    engine::Ref<engine::RectTransform> middleBarContainer;
    VisualTheme defaultTheme; ///< For when the chosen one can't be loaded.
    bool useRemoteThemeSetting = true;
    int overrideThemeIndex = 2; ///< Without the setting. Below 0 the scene stays as it is.

    /// May be called again, for another theme.
    void InitTheme(bool isCoop);
    const std::optional<VisualTheme>& CurrentTheme() const { return currentTheme; }

    void OnCreate() override;
    void Describe(engine::Fields& f) override;

private:
    VisualTheme Load(int index) const;
    void InstantiatePrefabs(bool isCoop);

    std::optional<VisualTheme> currentTheme;
};

} // namespace TDCore
