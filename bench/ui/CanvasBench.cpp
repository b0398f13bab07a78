#include "bench/Allocations.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/BuiltInContent.h"

using namespace engine;

namespace {

/// Creates a canvas with labels and images in equal numbers, in rows of ten.
RectTransform& FillCanvas(int elements) {
    BuiltInContent::Open();
    SceneObject* canvas = SceneObject::Create("Canvas");
    canvas->AddComponent<Canvas>();
    SceneObject* page = SceneObject::Create("Page", canvas);
    for (int i = 0; i < elements; ++i) {
        SceneObject* object = SceneObject::Create("Element", page);
        auto& rect = RectTransform::Of(*object);
        rect.SetAnchors({0, 0}, {0, 0});
        rect.SetSizeDelta({100, 36});
        rect.SetAnchoredPosition({54 + i % 10 * 108, 20 + i / 10 % 50 * 38});
        if (i % 2) object->AddComponent<Label>()->SetText("Label " + std::to_string(i));
        else object->AddComponent<Image>()->SetPicture("UI/counter");
    }
    for (int i = 0; i < 3; ++i) Loop::Step(0.01);
    return RectTransform::Of(*page);
}

/// Measures the cost of a frame before drawing, for a menu in which nothing happens.
void IdleCanvas(benchmark::State& state) {
    FillCanvas(static_cast<int>(state.range(0)));
    {
        const Allocations allocations(state);
        for (auto _ : state) Loop::Step(0.001);
    }
    SceneManager::UnloadAll();
}
BENCHMARK(IdleCanvas)->Arg(500)->Arg(5000);

/// Collects all triangles of 500 elements, one of which is switched on and off.
void DrawCanvas(benchmark::State& state) {
    SceneObject& blinking = *FillCanvas(500).Owner().Child(250);
    Painter::MakeFrame(Painter::Size());
    {
        const Allocations allocations(state);
        for (auto _ : state) {
            blinking.SetActive(!blinking.IsActiveSelf());
            Painter::MakeFrame(Painter::Size());
        }
    }
    state.counters["calls"] = Painter::DrawCalls();
    SceneManager::UnloadAll();
}
BENCHMARK(DrawCanvas)->Unit(benchmark::kMicrosecond);

void MovePage(benchmark::State& state) {
    RectTransform& page = FillCanvas(5000);
    float x = 0;
    {
        const Allocations allocations(state);
        for (auto _ : state) {
            page.SetAnchoredPosition({x += 1, 0});
            Loop::Step(0.001);
        }
    }
    SceneManager::UnloadAll();
}
BENCHMARK(MovePage);

/// Opens a copy of a window with ten progress bars, up to the frame that can show it.
void OpenWindow(benchmark::State& state) {
    BuiltInContent::Open();
    SceneObject* canvas = SceneObject::Create("Canvas");
    canvas->AddComponent<Canvas>();
    SceneObject* window = Instantiate(Layout::Template("ui/Window"), canvas);
    for (int i = 0; i < 10; ++i) {
        SceneObject* row = Instantiate(Layout::Template("ui/ProgressBar"), window->Find("Frame/Content"));
        row->Find("Label")->GetComponent<Label>()->SetText("Row " + std::to_string(i));
    }
    for (auto _ : state) {
        SceneObject* opened = Instantiate(*window, canvas);
        Loop::Step(0.001);
        state.PauseTiming();
        Destroy(opened);
        Loop::Step(0.001);
        state.ResumeTiming();
    }
    SceneManager::UnloadAll();
}
BENCHMARK(OpenWindow);

} // namespace
