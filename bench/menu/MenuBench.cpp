#include "bench/Allocations.h"
#include "bench/Resizing.h"
#include "bench/Screen.h"
#include "engine/scene/Loop.h"
#include "engine/window/Window.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/support/GameDriver.h"

#include <benchmark/benchmark.h>

namespace {

GameDriver& OpenMenu() {
    static GameDriver* game = nullptr;
    if (game == nullptr) {
        engine::Window::SetSize({540, 960});
        game = new GameDriver;
        game->StartGame();
        game->Wait(2);
    }
    return *game;
}

/// Runs a whole frame, and draws its pixels.
void Play(const GameDriver& game) {
    static Screen screen;
    engine::Loop::Step(game.frameSeconds);
    screen.Paint();
}

void MenuAtRest(benchmark::State& state, StandardMenuPage page) {
    const GameDriver& game = OpenMenu();
    StandardUIController::Instance()->ChangePage(page);
    for (int i = 0; i < 90; ++i) Play(game); // until all pictures are drawn
    const Allocations allocations(state);
    for (auto _ : state) Play(game);
}
BENCHMARK_CAPTURE(MenuAtRest, Home, StandardMenuPage::MainMenu)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MenuAtRest, Shop, StandardMenuPage::Shop)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MenuAtRest, Collection, StandardMenuPage::Inventory)->Unit(benchmark::kMicrosecond);

void MenuWhileResizing(benchmark::State& state, StandardMenuPage page) {
    const GameDriver& game = OpenMenu();
    StandardUIController::Instance()->ChangePage(page);
    for (int i = 0; i < 90; ++i) Play(game);
    MeasureResizing(state);
}
BENCHMARK_CAPTURE(MenuWhileResizing, Home, StandardMenuPage::MainMenu)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(MenuWhileResizing, Collection, StandardMenuPage::Inventory)->Iterations(1)->Unit(benchmark::kSecond);

void MenuWhilePagesMove(benchmark::State& state) {
    const GameDriver& game = OpenMenu();
    StandardUIController& menu = *StandardUIController::Instance();
    int frame = 0;
    for (auto _ : state) {
        if (frame++ % 20 == 0)
            menu.ChangePage(frame % 40 == 1 ? StandardMenuPage::Social : StandardMenuPage::Inventory);
        Play(game);
    }
}
BENCHMARK(MenuWhilePagesMove)->Unit(benchmark::kMicrosecond);

void OpenMessagePopup(benchmark::State& state) {
    const GameDriver& game = OpenMenu();
    for (auto _ : state) {
        StandardUIController::ShowGenericPopup(
            {.title = "txtQuitting", .messages = {{"txtDoYouWantToQuit"}}, .cancelText = "txtNo"});
        Play(game);
    }
}
BENCHMARK(OpenMessagePopup)->Unit(benchmark::kMicrosecond);

} // namespace
