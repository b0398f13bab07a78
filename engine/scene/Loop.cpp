#include "engine/scene/Loop.h"

#include "engine/core/Log.h"
#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoop.h"

#include <array>
#include <vector>

namespace engine {
namespace {
std::vector<std::function<void()>>& Work(Loop::Phase phase) {
    static auto* work =
        new std::array<std::vector<std::function<void()>>, static_cast<std::size_t>(Loop::Phase::Save) + 1>;
    return work->at(static_cast<std::size_t>(phase));
}
} // namespace

void Loop::Add(Phase phase, std::function<void()> work) { Work(phase).push_back(std::move(work)); }

void Loop::Run(Phase phase) {
    const auto& all = Work(phase);
    for (std::size_t i = 0; i < all.size(); ++i) {
        try {
            all[i]();
        } catch (...) {
            Log::CurrentException("Frame");
        }
    }
}

void Loop::Step(double realSeconds) {
    Time::Advance(realSeconds);
    Log::DeliverToMainThread();
    Run(Phase::Messages);
    SceneLoop::Start(); // before input, so that objects opened by a click start in the next frame, without that click
    Run(Phase::Input);
    SceneLoop::BeginSteps();
    while (Time::NextFixedStep()) {
        SceneLoop::Start(); // objects created in one step take part in the next, even within the same frame
        Run(Phase::FixedStep);
        SceneLoop::FixedUpdate();
    }
    SceneLoop::EndSteps();
    Run(Phase::Updates);
    SceneLoop::Update();
    RoutineRunner::ResumeAfterUpdate();
    Run(Phase::Tweens);
    SceneLoop::LateUpdate();
    Run(Phase::Layout);
    Run(Phase::Draw);
    RoutineRunner::ResumeAtEndOfFrame();
    if (!quitting) SceneManager::ChangeScenes();
    Run(Phase::Save);
    SceneLoop::FreeDestroyed();
}

void Loop::Shutdown() {
    quitting = true;
    SceneLoop::ForEachActive([](Component& component) { component.OnAppQuit(); });
    Run(Phase::Save);
    SceneManager::UnloadAll();
}

} // namespace engine
