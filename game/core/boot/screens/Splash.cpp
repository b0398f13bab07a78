/*
 * Loads the scene named by `nextSceneName` as soon as the component starts. `Describe` exposes
 * that name as a field.
 */
#include "game/core/boot/screens/Splash.h"

#include "engine/scene/Scene.h"

using engine::SceneManager;

static const engine::Registered<Splash> registered;

void Splash::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("nextSceneName", nextSceneName);
}
void Splash::OnStart() { SceneManager::Load(nextSceneName); }
