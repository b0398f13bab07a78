/*
 * Changes the scene behind an overlay that outlives the old scene. `FadeTo` creates the overlay or
 * reuses the running one, and starts the routine `Run`, which covers the screen, loads the scene,
 * uncovers the screen and destroys the overlay. `Approach` does one frame of either fade.
 */
#include "game/core/scenes/OverrideFader.h"

#include "engine/core/Random.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Scene.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "game/core/scenes/LoadingCover.h"
#include "game/core/texts/LocalizationManager.h"

#include <algorithm>

static const engine::Registered<OverrideFader> registeredOverrideFader;

// The list must not be empty, since `at` throws for an index outside it.
template <class T> static const T& AnyOf(const std::vector<T>& list) {
    return list.at(engine::Random::Decoration().Range(0, static_cast<int>(list.size())));
}

void OverrideFader::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("canvasGroup", canvasGroup)("backgrounds", backgrounds)("tooltipContents", tooltipContents);
    f("tipText", tipText)("tips", tips);
}

void OverrideFader::FadeTo(const std::string& scene, float damping) {
    // Checked before anything changes, so a wrong name leaves a running fade as it was.
    if (!engine::SceneManager::Exists(scene)) throw std::invalid_argument("There is no scene '" + scene + "'");
    if (!running) {
        engine::SceneObject* overlay = engine::Instantiate(engine::Layout::Template("popups/LoadingOverlay"));
        engine::SceneManager::Keep(*overlay);
        running = overlay->GetComponent<OverrideFader>();
    }
    running->scene = scene;
    running->damping = damping;
    // Two routines would both change `alpha`. The new one continues from its current value, so the
    // picture doesn't jump.
    running->fade.Stop();
    running->fade = running->StartRoutine(running->Run());
}

void OverrideFader::OnCreate() {
    const auto chosen = AnyOf(backgrounds);
    for (const auto& background : backgrounds) background->SetActive(background == chosen);
    tooltipContents->SetActive(engine::Random::Decoration().NextDouble() < 0.5);
    tipText->SetText(LocalizationManager::GetTextWithTag(AnyOf(tips)));
}

/// Fades towards values slightly beyond 0 and 1, because the fade gets slower and would never quite reach 0 and 1.
engine::Routine OverrideFader::Run() {
    canvasGroup->blocksPointer = true;
    while (canvasGroup->alpha < 1) {
        co_await engine::NextFrame();
        Approach(1.1f);
    }
    const auto load = engine::SceneManager::LoadInBackground(scene);
    // Raised before the wait, so that listeners can follow the load from its beginning.
    LoadingCover::onLoad(load);
    const auto isLoaded = [load] { return load->IsDone(); };
    co_await engine::Until(isLoaded);
    co_await engine::NextFrame(); // the first frame of a scene takes long

    while (canvasGroup->alpha > 0) {
        co_await engine::NextFrame();
        Approach(-0.1f);
        canvasGroup->blocksPointer = canvasGroup->alpha > 0.5f; // lets touches through once it is half transparent
    }
    engine::Destroy(object);
}

void OverrideFader::Approach(float alpha) {
    // The share grows with the frame's length. With a damping of 2, a frame of 0.1 s covers 20% of
    // the remaining distance: from 0 towards 1.1, `alpha` becomes 0.22. From 0.5 s on, the share
    // stays at 1, so that a long frame can't overshoot the target.
    const float share = std::min(1.0f, damping * engine::Time::UnscaledDelta());
    canvasGroup->alpha = std::clamp(std::lerp(canvasGroup->alpha, alpha, share), 0.0f, 1.0f);
}
