#include "bench/Resizing.h"
#include "bench/Screen.h"
#include "bench/battle/FullMatch.h"
#include "engine/scene/Loop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/window/Window.h"
#include "game/battle/looks/numbers/DamageNumberPool.h"

#include <benchmark/benchmark.h>

// A real match at its fullest: thirty towers against 130 creeps.

using namespace TDCore;
using engine::SceneManager;
using engine::SceneObject;

namespace {

constexpr int hudElements = 300;

/// Adds elements until there are `hudElements`, including those of the match's own HUD.
void FillHud() {
    SceneObject* canvas = SceneObject::Create("More");
    canvas->AddComponent<engine::Canvas>();
    for (int i = static_cast<int>(SceneManager::FindAll<engine::Graphic>().size()); i < hudElements; ++i) {
        SceneObject* element = SceneObject::Create("Element", canvas);
        auto& rect = engine::RectTransform::Of(*element);
        rect.SetAnchors({0, 0}, {0, 0});
        rect.SetSizeDelta({100, 36});
        rect.SetAnchoredPosition({54 + i / 2 % 10 * 108, 20 + i / 20 * 26});
        if (i % 2) element->AddComponent<engine::Label>()->SetText(std::to_string(i));
        else element->AddComponent<engine::Image>()->SetPicture("UI/counter");
    }
    if (SceneManager::FindFirst<DamageNumberPool>() == nullptr)
        SceneObject::Create("Numbers")->AddComponent<DamageNumberPool>();
}

/// Runs at the pace of play, and draws without a graphics card. With "all new", each frame is drawn as a whole, as
/// while the camera shakes.
void MatchOnTheScreen(benchmark::State& state) {
    engine::Window::SetSize(glm::ivec2(9, 16) * static_cast<int>(state.range(0)) / 9);
    FullMatch match(MatchDriver::Visible::Yes);
    FillHud();
    Screen screen;
    std::vector<double> logic, whole, waited;
    for (auto _ : state) {
        match.WaitForNextFrame();
        const double start = FullMatch::ProcessorMilliseconds(), began = FullMatch::PassedMilliseconds();
        engine::Loop::Step(1 / 60.0);
        logic.push_back(FullMatch::ProcessorMilliseconds() - start);
        if (state.range(1) != 0) screen.Forget();
        screen.Paint();
        whole.push_back(FullMatch::ProcessorMilliseconds() - start);
        waited.push_back(FullMatch::PassedMilliseconds() - began);
    }
    state.counters["median logic ms"] = FullMatch::Median(logic);
    state.counters["median processor ms"] = FullMatch::Median(whole);
    state.counters["median frame ms"] = FullMatch::Median(waited);
    state.counters["calls"] = engine::Painter::DrawCalls();
    FullMatch::Report(state);
}
BENCHMARK(MatchOnTheScreen)
    ->ArgNames({"width", "all new"})
    ->ArgsProduct({{540, 1080}, {0, 1}})
    ->Iterations(400)
    ->Unit(benchmark::kMillisecond);

void MatchWhileResizing(benchmark::State& state) {
    engine::Window::SetSize({540, 960});
    FullMatch match(MatchDriver::Visible::Yes);
    FillHud();
    MeasureResizing(state, [&] { match.KeepFull(); });
    FullMatch::Report(state);
}
BENCHMARK(MatchWhileResizing)->Iterations(1)->Unit(benchmark::kSecond);

/// Runs the match as a league of bots does: unseen, and in long frames.
void MatchUnseen(benchmark::State& state) {
    constexpr double frameSeconds = 0.2;
    FullMatch match(MatchDriver::Visible::No);
    for (auto _ : state) {
        match.KeepFull();
        engine::Loop::Step(frameSeconds);
    }
    state.counters["fight seconds a second"] =
        benchmark::Counter(frameSeconds * static_cast<double>(state.iterations()), benchmark::Counter::kIsRate);
    FullMatch::Report(state);
}
BENCHMARK(MatchUnseen)->Iterations(150)->Unit(benchmark::kMicrosecond);

} // namespace
