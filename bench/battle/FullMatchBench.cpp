#include "bench/Screen.h"
#include "engine/core/Log.h"
#include "engine/drawing/Audience.h"
#include "engine/scene/Loop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/window/Window.h"
#include "game/battle/looks/numbers/DamageNumberPool.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/waves/Path.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/BuiltInContent.h"
#include "tests/support/MatchDriver.h"

#include <benchmark/benchmark.h>
#include <ctime>
#include <thread>

// A real match at its fullest: thirty towers against 130 creeps that never die.

using namespace TDCore;
using engine::SceneManager;
using engine::SceneObject;

namespace {

constexpr int creepsPerSide = 65, nodes = 15, hudElements = 300;

class FullMatch {
public:
    explicit FullMatch(MatchDriver::Seen seen) {
        engine::Audience::Set(seen == MatchDriver::Seen::Yes);
        driver.Start(MatchDriver::Duel(), seen);
        driver.PlayIntro();
        constexpr int cards[] = {0,  1,  2,  3,  4,  5,  6,  7,  13, 16, 20, 21, 22, 28, 31,
                                 32, 39, 40, 42, 43, 44, 47, 49, 56, 59, 69, 72, 84, 91, 94};
        for (int i = 0; i < 2 * nodes; ++i) MatchDriver::Build(cards[i], i % nodes, i % 3, i < nodes);
        for (int step = 0; step < 15 / engine::Time::FixedStep(); ++step) {
            if (step % 8 == 0) KeepFull();
            driver.game.Frames();
        }
    }
    ~FullMatch() { engine::Audience::Set(true); }

    /// Those who have arrived are replaced, and cost no life.
    void KeepFull() {
        for (const bool isPlayer : {true, false}) {
            (isPlayer ? GameControl::instance->life : GameControl::instance->aiLife) = 1000;
            if (SpawnManager::CountActiveCreeps(isPlayer) < creepsPerSide)
                SpawnManager::instance->factory.Spawn(*Creep_DB::GetPrefab(1), {.hp = 2e9f},
                                                      SpawnManager::GetCurrentWaveIndex(), *Path::OfSide(isPlayer));
        }
    }
    static void Report(benchmark::State& state) {
        state.counters["creeps"] = SpawnManager::CountActiveCreeps(true) + SpawnManager::CountActiveCreeps(false);
        if (!GameControl::IsGamePlaying()) state.SkipWithError("The match has ended");
    }

private:
    const bool isOpen = (BuiltInContent::Open(), engine::Log::SetLevel(engine::Log::Kind::Error), true);
    MatchDriver driver;
};

/// Adds to the match's own HUD what that lacks of its number.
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

double Milliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}
/// Of all threads together. Other programs don't count.
double ProcessorMilliseconds() { return Milliseconds(CLOCK_PROCESS_CPUTIME_ID); }

double Median(std::vector<double> values) {
    std::ranges::sort(values);
    return values.at(values.size() / 2);
}

/// At the pace of play, and painted without a graphics card. The argument is the screen's width.
void MatchOnTheScreen(benchmark::State& state) {
    engine::Window::SetSize(glm::ivec2(9, 16) * static_cast<int>(state.range(0)) / 9);
    FullMatch match(MatchDriver::Seen::Yes);
    FillHud();
    Screen screen;
    std::vector<double> logic, whole, waited;
    for (auto _ : state) {
        match.KeepFull();
        std::this_thread::sleep_for(std::chrono::milliseconds(12));
        const double start = ProcessorMilliseconds(), began = Milliseconds(CLOCK_MONOTONIC);
        engine::Loop::Step(1 / 60.0);
        logic.push_back(ProcessorMilliseconds() - start);
        screen.Paint();
        whole.push_back(ProcessorMilliseconds() - start);
        waited.push_back(Milliseconds(CLOCK_MONOTONIC) - began);
    }
    state.counters["median logic ms"] = Median(logic);
    state.counters["median processor ms"] = Median(whole);
    state.counters["median frame ms"] = Median(waited);
    state.counters["calls"] = engine::Painter::Calls();
    FullMatch::Report(state);
}
BENCHMARK(MatchOnTheScreen)->Arg(540)->Arg(1080)->Iterations(400)->Unit(benchmark::kMillisecond);

/// As a league plays it: for nobody, in long frames.
void MatchUnseen(benchmark::State& state) {
    constexpr double frameSeconds = 0.2;
    FullMatch match(MatchDriver::Seen::No);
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
