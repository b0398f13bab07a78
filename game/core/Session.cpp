/*
 * Watches loaded scenes to clear the session's "new" flags at the first load after the menu, then
 * stops watching.
 */
#include "game/core/Session.h"

#include "engine/scene/Scene.h"

namespace {

bool menuWasOpen = false;

void SceneLoaded(engine::Scene& scene) {
    // This test comes before the update below, so loading "StandardMenu" only sets `menuWasOpen`.
    // The next scene, such as "Main", clears the flags.
    if (menuWasOpen) {
        Session::IsNewSession = Session::IsFirstSessionToday = false;
        engine::SceneManager::onSceneLoaded.Unsubscribe(&SceneLoaded);
    }
    menuWasOpen |= scene.Name() == "StandardMenu";
}

} // namespace

void Session::Begin() { engine::SceneManager::onSceneLoaded.Subscribe(&SceneLoaded); }

void Session::ForceNewSession() {
    IsNewSession = true;
    IsFirstSessionToday = OfferedNewSale = SurfacedPointEvent = SurfacedCustomPopup = false;
    engine::SceneManager::onSceneLoaded.Unsubscribe(&SceneLoaded); // it may still be subscribed
    menuWasOpen = false;
    Begin();
}
