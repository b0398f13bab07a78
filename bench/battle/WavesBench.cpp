#include "bench/Allocations.h"
#include "engine/drawing/Audience.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "tests/support/MatchDriver.h"

#include <chrono>
#include <thread>

using namespace TDCore;

namespace {

/// Thirty towers and two roads full of creeps, which appear, die or arrive all the time. One iteration is one step of
/// the logic, 12 ms after the last one, as in play. Look at the CPU time.
void CrowdedRoads(benchmark::State& state) {
    engine::Audience::Set(false);
    MatchDriver match;
    match.Start(MatchDriver::Duel());
    match.PlayIntro();
    GameControl::Instance()->life = GameControl::Instance()->aiLife = 1'000'000;
    SpawnManager& manager = *SpawnManager::Instance();
    manager.clock.SetTimeToNextWave(1e6f);
    manager.bosses.timeToNextBoss = 1e6f;
    constexpr int cards[] = {0, 1, 2, 3, 5};
    for (int i = 0; i < 30; ++i) match.Build(cards[i % 5], i / 2, i % 3, i % 2 == 0);

    const UnitCreep& kind = *UnitCreep::FindTemplate("Creep_Base");
    const std::int64_t creeps = state.range(0), maxPerStep = creeps / 500 + 1;
    const auto step = [&] {
        for (int i = 0; i < maxPerStep && std::ssize(ActiveUnits::GetActiveUnitList()) < creeps; ++i)
            manager.factory.Spawn(kind, {.hp = 400}, 0, *Path::OfSide(manager.factory.totalCreepCount % 2 == 0));
        match.game.PlayFrames();
    };
    for (int i = 0; i < 3000; ++i) step(); // until the pools are large enough

    {
        const Allocations allocations(state);
        for (auto _ : state) {
            step();
            state.PauseTiming();
            std::this_thread::sleep_for(std::chrono::milliseconds(12));
            state.ResumeTiming();
        }
    }
    engine::Audience::Set(true);
}
BENCHMARK(CrowdedRoads)
    ->ArgName("creeps")
    ->Arg(500)
    ->Arg(1000)
    ->Arg(2000)
    ->Iterations(500)
    ->Unit(benchmark::kMicrosecond);

} // namespace
