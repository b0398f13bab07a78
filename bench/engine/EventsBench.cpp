/*
 * Measures three things that run in many frames: raising an event, resuming routines and advancing
 * tweens. Each benchmark creates its objects first, counts allocations only around the timed loop,
 * and unloads the scene at the end.
 */
#include "bench/Allocations.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"
#include "engine/tween/Tween.h"

using namespace engine;

namespace {

class Listener : public Component {
public:
    int heard = 0;
    void Hear(int amount) { heard += amount; }
    // Never finishes, so all 500 routines are still waiting for the next frame in every measured
    // step.
    Routine Beat() {
        for (;;) co_await NextFrame();
    }
};

void RaiseFor50Listeners(benchmark::State& state) {
    Event<int> event;
    for (int i = 0; i < 50; ++i)
        event.Subscribe(SceneObject::Create("Listener")->AddComponent<Listener>(), &Listener::Hear);
    {
        const Allocations allocations(state);
        for (auto _ : state) event(1);
    }
    SceneManager::UnloadAll();
}
BENCHMARK(RaiseFor50Listeners);

void Step500Routines(benchmark::State& state) {
    Listener* listener = SceneObject::Create("Listener")->AddComponent<Listener>();
    for (int i = 0; i < 500; ++i) listener->StartRoutine(listener->Beat());
    // One step passes before counting starts, so the cost of a first step isn't included.
    Loop::Step(0.001);
    {
        const Allocations allocations(state);
        for (auto _ : state) Loop::Step(0.001);
    }
    SceneManager::UnloadAll();
}
BENCHMARK(Step500Routines);

/// Each tween ends after about ten frames, and is then started again.
void Play200Tweens(benchmark::State& state) {
    std::vector<std::pair<SceneObject*, Tween>> moving;
    for (int i = 0; i < 200; ++i) moving.emplace_back(SceneObject::Create("Moving"), Tween());
    const auto frame = [&] {
        // Only tweens that have ended are replaced. The new target is the current scale plus 1, so
        // each tween has a real change to make.
        for (auto& [object, tween] : moving)
            if (!tween.IsActive())
                tween = Tween::Start(object, ScaleTo(*object, object->transform.LocalScale().x + 1, 0.01f));
        Loop::Step(0.001);
    };
    // At 0.001 s a frame, 30 frames cover about three tweens of 0.01 s, so restarts have happened
    // before counting begins.
    for (int i = 0; i < 30; ++i) frame();
    {
        const Allocations allocations(state);
        for (auto _ : state) frame();
    }
    SceneManager::UnloadAll();
}
BENCHMARK(Play200Tweens);

} // namespace
