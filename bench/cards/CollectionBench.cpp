/*
 * Measures the card collection in four ways: reading it, opening its page, drawing the page and
 * scrolling through it. All of them go through Game(), which prepares the content and the user
 * data on its first call, so they work in any order and when only some are selected. State that
 * lasts, such as the inventory, is therefore shared between them. Each page benchmark creates its
 * own canvas and puts the page on it.
 */
#include "bench/Screen.h"
#include "engine/core/Log.h"
#include "engine/scene/Layout.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/window/Window.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/BuiltInContent.h"
#include "game/core/bundles/AssetManager.h"
#include "game/persistence/record/UserData.h"
#include "tests/support/GameDriver.h"

#include <benchmark/benchmark.h>

namespace {

// The static's initialiser runs only once, and later calls return the same driver. It is never
// deleted, so its destructor doesn't run when the program exits.
GameDriver& Game() {
    static GameDriver* game = [] {
        engine::Log::SetLevel(engine::Log::Kind::Error);
        BuiltInContent::Open();
        auto* made = new GameDriver;
        for (const char* bundle : {"data", "databases"}) AssetManager::LoadAssetBundle(bundle);
        engine::SceneObject::Create("UserData")->AddComponent<UserData>();
        return made;
    }();
    return *game;
}

void ReadingTheCollection(benchmark::State& state) {
    Game();
    for (auto _ : state) Inventory::Instance()->ReloadInventory();
}
BENCHMARK(ReadingTheCollection)->Unit(benchmark::kMillisecond);

/// Measures the time from creating the page with all hundred cards to the end of the next frame.
void OpeningTheCollectionPage(benchmark::State& state) {
    GameDriver& game = Game();
    Inventory::Instance()->ReloadInventory();
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        Inventory::Instance()->AddCards(*card, 3);
    engine::SceneObject* canvas = engine::SceneObject::Create("Canvas");
    canvas->AddComponent<engine::Canvas>();
    for (auto _ : state) {
        engine::SceneObject* page = engine::Instantiate(engine::Layout::Template("cards/InventoryPage"), canvas);
        game.PlayFrames();
        // Only creating the page and playing one frame are timed. Checking the page, destroying it
        // and playing the frame after that happen while the timer is paused.
        state.PauseTiming();
        if (page->FindDeep("Acquired")->Children().size() != 100) state.SkipWithError("The page isn't filled");
        engine::Destroy(page);
        game.PlayFrames();
        state.ResumeTiming();
    }
}
BENCHMARK(OpeningTheCollectionPage)->Unit(benchmark::kMillisecond);

/// Measures only the drawing of the page. The run with a single iteration shows how long the first drawing takes.
void DrawingTheCollectionPage(benchmark::State& state) {
    GameDriver& game = Game();
    engine::SceneObject* canvas = engine::SceneObject::Create("Canvas");
    canvas->AddComponent<engine::Canvas>();
    engine::Instantiate(engine::Layout::Template("cards/InventoryPage"), canvas);
    // Plays two frames before the loop, so that their cost isn't counted as drawing.
    game.PlayFrames(2);
    for (auto _ : state) benchmark::DoNotOptimize(engine::Window::ReadPixels());
    engine::Destroy(canvas);
    game.PlayFrames();
}
BENCHMARK(DrawingTheCollectionPage)->Unit(benchmark::kMillisecond)->Iterations(1);
BENCHMARK(DrawingTheCollectionPage)->Unit(benchmark::kMillisecond)->Iterations(10);

void ScrollingThroughTheCollection(benchmark::State& state) {
    GameDriver& game = Game();
    Inventory::Instance()->ReloadInventory();
    engine::SceneObject* canvas = engine::SceneObject::Create("Canvas");
    canvas->AddComponent<engine::Canvas>();
    engine::SceneObject* page = engine::Instantiate(engine::Layout::Template("cards/InventoryPage"), canvas);
    auto& list = *page->GetComponentInChildren<engine::ScrollView>();
    game.PlayFrames(2);
    Screen screen;
    float place = 1;
    for (auto _ : state) {
        // Moves down from 1 in steps of 0.01, and jumps back to 1 once the place is no longer
        // above 0.01. Since only larger values are reduced, the place never falls below 0, and one
        // pass takes about a hundred frames.
        place = place > 0.01f ? place - 0.01f : 1;
        list.SetNormalizedPosition(1, place);
        game.PlayFrames();
        screen.Paint();
    }
    engine::Destroy(canvas);
    game.PlayFrames();
}
BENCHMARK(ScrollingThroughTheCollection)->Unit(benchmark::kMillisecond);

} // namespace
