#pragma once

#include "game/battle/looks/theme/VisualTheme.h"
#include "game/core/singletons/SceneSingleton.h"

#include <optional>
#include <vector>

namespace engine {
class RectTransform;
} // namespace engine

namespace TDCore {

/// Applies the theme from the settings to the match. Backgrounds become children of this component's object.
class ThemeController : public SceneSingleton<ThemeController> {
public:
    std::vector<engine::Ref<engine::SceneObject>> spritePaths, basePlatforms; ///< The default roads and nodes.
    engine::Ref<engine::RectTransform> middleBarContainer;
    VisualTheme defaultTheme; ///< Used if the chosen theme can't be loaded.
    bool useRemoteThemeSetting = true;
    int overrideThemeIndex = 2; ///< Used if `useRemoteThemeSetting` is off. Below 0, the scene stays as it is.

    /// Applies the theme that is set. Call this again when another one has been chosen.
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
