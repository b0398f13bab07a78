/*
 * Fades a cover in, loads the new scene once the cover is opaque, and fades out when loading is
 * done. A single object carries this through both scenes and destroys itself at the end.
 */
#include "game/ui/menu/SceneFader.h"

#include "engine/scene/Layout.h"
#include "engine/scene/Scene.h"
#include "engine/ui/CanvasGroup.h"

#include <cmath>

static const engine::Registered<SceneFader> registered;

void SceneFader::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("cover", cover);
}

void SceneFader::FadeToNewScene(const std::string& scene, float damping) {
    engine::SceneObject* object = engine::Instantiate(engine::Layout::Template("menu/SceneFader"));
    // Otherwise the fader would vanish with the old scene and never uncover the new one.
    engine::SceneManager::Keep(*object);
    auto* fader = object->GetComponent<SceneFader>();
    fader->scene = scene;
    fader->damping = damping;
    fader->OnUpdate();
}

void SceneFader::OnUpdate() {
    // Aiming a little beyond the end lets it arrive.
    const bool covers = !load || !load->IsDone();
    const float seconds = std::min(engine::Time::UnscaledDelta(), 0.05f); // loading takes one long frame
    // The exponential makes the speed independent of the frame rate. With a damping of 8, a frame
    // of 0.05 seconds covers about 33% of the remaining way.
    opacity += ((covers ? 1.1f : -0.1f) - opacity) * (1 - std::exp(-damping * seconds));
    cover->alpha = std::clamp(opacity, 0.0f, 1.0f);
    if (opacity >= 1 && !load) load = engine::SceneManager::LoadInBackground(scene);
    if (opacity <= 0 && !covers) engine::Destroy(object);
}
