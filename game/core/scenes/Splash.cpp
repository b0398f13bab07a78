/*
 * Starts loading the scene named in `nextSceneName` once its own scene has started.
 */
#include "game/core/scenes/Splash.h"

#include "engine/scene/Scene.h"

static const engine::Registered<Splash> registered;

void Splash::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("nextSceneName", nextSceneName);
}

void Splash::OnStart() { engine::SceneManager::LoadInBackground(nextSceneName); }
