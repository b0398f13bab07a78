/*
 * Measures how long a match takes to load, and how long five minutes of an unseen match take to
 * compute. Each benchmark keeps one MatchDriver and calls Start on it again in every iteration.
 */
#include "engine/drawing/Audience.h"
#include "game/battle/match/GameControl.h"
#include "tests/support/MatchDriver.h"

#include <benchmark/benchmark.h>

using TDCore::GameControl;

namespace {

/// Measures the time from a match's description to ready boards.
void MatchLoads(benchmark::State& state) {
    MatchDriver match;
    MatchDescription duel = MatchDriver::Duel();
    duel.player.deck = duel.opponent.deck = MatchDriver::Deck({0, 1, 2, 3, 5}, 14);
    // This first load happens before the loop, so it has its own counter and doesn't raise the
    // average of the later ones. The clock counts processor time, not time spent waiting.
    const std::clock_t began = std::clock();
    match.Start(duel, MatchDriver::Visible::Yes);
    state.counters["first ms"] = 1000.0 * static_cast<double>(std::clock() - began) / CLOCKS_PER_SEC;
    for (auto _ : state) match.Start(duel, MatchDriver::Visible::Yes);
}
BENCHMARK(MatchLoads)->Unit(benchmark::kMillisecond)->Iterations(10);

/// Plays five minutes of a match that nobody sees, between two bots that survive that long.
void FiveUnseenMinutes(benchmark::State& state) {
    engine::Audience::Set(false);
    MatchDriver match;
    MatchDescription duel = MatchDriver::Duel();
    duel.player.driver = "RandomDriver";
    duel.player.damageFactor = 200;
    // Copied after the driver and the damage factor are set, so both sides get the same.
    duel.opponent = duel.player;
    for (auto _ : state) {
        match.Start(duel);
        // Set after Start, so that these values apply to the match that has just been started.
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        if (match.PlayToEnd(300) != MatchResult::None) state.SkipWithError("The match has ended early");
    }
    state.counters["wave"] = GameControl::Instance()->waveIdx + 1;
    engine::Audience::Set(true);
}
BENCHMARK(FiveUnseenMinutes)->Unit(benchmark::kMillisecond)->Iterations(5);

} // namespace
