/*
 * Picks a theme index, loads that theme and applies it to the scene, both on creation and whenever
 * `InitTheme` is called again. Paths and colours are set first, then `InstantiatePrefabs` swaps
 * the background and places the middle bar. `currentTheme` is the shared state:
 * `VisualThemeObject` reads its colours from there.
 */
#include "game/battle/looks/theme/ThemeController.h"

#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "engine/ui/RectTransform.h"
#include "game/battle/looks/theme/VisualThemeObject.h"
#include "game/battle/match/GameController.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"

namespace TDCore {

static const engine::Registered<ThemeController> registeredThemeController;

void ThemeController::OnCreate() {
    SceneSingleton::OnCreate();
    InitTheme(GameController::IsCoopGame());
}

void ThemeController::InitTheme(bool isCoop) {
    // The override index also serves when the remote setting is wanted but no `NbGameManager` is
    // available.
    const bool isRemote = useRemoteThemeSetting && NbGameManager::Available();
    const int index = isRemote ? NbGameManager::settings.gameThemeIndex : overrideThemeIndex;
    if (index < 0) return;
    // Has to be stored before the objects are coloured below, since `SetThemeColour` reads it
    // through `CurrentTheme()`.
    currentTheme = Load(index);
    if (!currentTheme->ValidateTheme()) return engine::Log::Error("Theme {} is missing necessary prefabs.", index);

    for (const auto& path : spritePaths) path->SetActive(currentTheme->showDefaultPaths);
    // Objects that were enabled before a theme was loaded got no colour then, so they are coloured
    // here.
    for (VisualThemeObject* each : engine::SceneManager::FindAll<VisualThemeObject>()) each->SetThemeColour();
    InstantiatePrefabs(isCoop);
}

// A missing text and an exception both end in the default theme, so the caller gets a theme in
// either case. An exception also logs its cause.
VisualTheme ThemeController::Load(int index) const {
    try {
        if (const auto text = AssetManager::LoadVisualTheme(index)) return engine::FromJson<VisualTheme>(*text);
    } catch (const std::exception& error) {
        engine::Log::Warning("{}", error.what());
    }
    engine::Log::Error("Failed to load theme {}", index);
    return defaultTheme;
}

void ThemeController::InstantiatePrefabs(bool isCoop) {
    const bool isHost = GameController::IsPlayerHost();
    // Earlier backgrounds are hidden, not destroyed. This must come before the new one is added,
    // which would otherwise be hidden with them.
    for (engine::SceneObject* earlier : object->Children()) earlier->SetActive(false);
    for (const auto& platform : basePlatforms) platform->SetActive(currentTheme->showDefaultPlatforms);
    engine::Instantiate(*currentTheme->GetBackground(isCoop, isHost), object);
    // In co-op the bar keeps the position it has.
    if (!isCoop && middleBarContainer)
        middleBarContainer->SetAnchoredPosition(
            {0, isHost ? currentTheme->middleBarOffset : currentTheme->guestMiddleBarOffset});
}

void ThemeController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("spritePaths", spritePaths)("basePlatforms", basePlatforms)("middleBarContainer", middleBarContainer);
    f("defaultTheme", defaultTheme)("useRemoteThemeSetting", useRemoteThemeSetting)("overrideThemeIndex",
                                                                                    overrideThemeIndex);
}

} // namespace TDCore
