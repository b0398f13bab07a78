#include "game/app/boot/screens/Splash.h"

#include "engine/scene/Scene.h"

using engine::SceneManager;

static const engine::Registered<Splash> registeredSplash;

void Splash::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("nextSceneName", nextSceneName);
}
void Splash::OnStart() { SceneManager::Load(nextSceneName); }
