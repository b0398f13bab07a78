#include "bench/Allocations.h"
#include "bench/battle/FullMatch.h"
#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"
#include "game/battle/units/databases/Ability_DB.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/databases/Perk_DB.h"
#include "game/battle/units/databases/Rsc_DB.h"
#include "game/battle/units/databases/ShootObject_DB.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/units/databases/TrapObject_DB.h"
#include "game/core/BuiltInContent.h"

using namespace TDCore;

namespace {

/// Measures how long it takes to read the combat databases. Runs only once, before the fights, since the data stays in
/// memory afterwards.
void ReadDatabases(benchmark::State& state) {
    BuiltInContent::Open();
    for (auto _ : state) {
        Rsc_DB::GetList();
        Effect_DB::GetList();
        Ability_DB::GetList();
        Perk_DB::GetList();
        ShootObject_DB::GetList();
        TrapObject_DB::GetList();
        Tower_DB::GetList();
        Creep_DB::GetList();
    }
}
BENCHMARK(ReadDatabases)->Iterations(1)->Unit(benchmark::kMillisecond);

/// Measures the cost of the rules. One iteration is a frame with one step, which nobody sees.
void Measure(benchmark::State& state, int creeps, std::span<const int> cards, bool paced) {
    FullMatch match(MatchDriver::Visible::No, creeps, cards);
    std::vector<double> frames;
    frames.reserve(static_cast<std::size_t>(state.max_iterations));
    {
        const Allocations allocations(state);
        for (auto _ : state) {
            paced ? match.WaitForNextFrame() : match.KeepFull();
            const double start = FullMatch::ProcessorMilliseconds();
            engine::Loop::Step(engine::Time::FixedStep());
            frames.push_back(FullMatch::ProcessorMilliseconds() - start);
        }
    }
    state.counters["median ms"] = FullMatch::Median(frames);
    FullMatch::Report(state);
}

void Fight(benchmark::State& state) {
    Measure(state, static_cast<int>(state.range(0)), FullMatch::shooters, state.range(1) != 0);
}
BENCHMARK(Fight)->ArgNames({"creeps", "paced"})->ArgsProduct({{130, 2000}, {0, 1}})->Iterations(500);

/// Uses few creeps, so that the towers' cost stands out. The run without towers shows the cost of everything else.
void ScriptedTowers(benchmark::State& state) {
    Measure(state, 16, std::span(FullMatch::scripted).first(static_cast<std::size_t>(state.range(0))),
            state.range(1) != 0);
}
BENCHMARK(ScriptedTowers)->ArgNames({"towers", "paced"})->ArgsProduct({{0, 30}, {0, 1}})->Iterations(500);

} // namespace
