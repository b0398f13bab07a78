/*
 * Each request waits for the end of its frame and then stores a speed and a time. The update
 * applies that speed and counts the time down until the scale goes back to 1.
 */
#include "game/core/scenes/TimescaleManager.h"

#include "engine/scene/Scene.h"

#include <algorithm>

using engine::Time;

static const engine::Registered<TimescaleManager> registeredTimescaleManager;

void TimescaleManager::OnCreate() {
    if (!Available()) SceneSingleton::OnCreate();
}

void TimescaleManager::SetTemporaryTimescale(float timescale, float duration) {
    StartRoutine(Begin(timescale, duration));
}

engine::Routine TimescaleManager::Begin(float timescale, float duration) {
    co_await engine::EndOfFrame();
    temporaryTimescale = timescale;
    timer = std::max(timer, duration);
}

void TimescaleManager::EndTemporaryTimescale() {
    Time::SetScale(1);
    timer = 0;
}

void TimescaleManager::OnUpdate() {
    if (engine::SceneManager::ActiveName().find("StandardMenu") != std::string::npos) return EndTemporaryTimescale();
    if (!(timer > 0)) return; // leaves the speed alone, because other code may have set it
    Time::SetScale(temporaryTimescale);
    // Unscaled time keeps the duration in real seconds. At speed 2, scaled time would use up 3
    // seconds after 1.5.
    timer -= Time::UnscaledDelta();
    if (timer <= 0) EndTemporaryTimescale();
}
