/*
 * Sets up a crowded match and keeps it crowded while a benchmark steps through it. The constructor
 * starts the match, stops the regular spawning, builds the towers and plays 2800 steps, so that
 * the caller's first measured frame already has creeps along the road. From then on the caller has
 * to call KeepFull or WaitForNextFrame before each step. The static clocks and Median turn the
 * steps into figures.
 */
#include "bench/battle/FullMatch.h"

#include "engine/drawing/Audience.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/waves/Path.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/BuiltInContent.h"

#include <ctime>
#include <thread>

using namespace TDCore;

constexpr int nodes = 15;
constexpr int stepsOnTheRoad = 700, warmUpSteps = 4 * stepsOnTheRoad; // after that, the pools are large enough
constexpr std::chrono::milliseconds betweenFrames{12};

// Returns a value only so that it can initialise a member.
static bool OpenContent() {
    BuiltInContent::Open();
    engine::Log::SetLevel(engine::Log::Kind::Error);
    return true;
}

static void EnterFromMenu(GameDriver& game, void (*inMenu)()) {
    game.StartGame();
    inMenu();
    GameController::match = MatchDriver::Duel();
    MatchEntry::Enter();
    game.WaitUntil(GameControl::IsReady, 2 * GameControl::maxLoadTime, "the boards");
}

// The class declares isOpen before driver, so the content is open before the driver's constructor
// runs.
FullMatch::FullMatch(MatchDriver::Visible seen, int creeps, std::span<const int> cards, void (*inMenu)())
    : isOpen(OpenContent()), creepsPerSide(creeps / 2) {
    engine::Audience::Set(seen == MatchDriver::Visible::Yes);
    if (inMenu != nullptr) EnterFromMenu(driver.game, inMenu);
    else driver.Start(MatchDriver::Duel(), seen);
    driver.PlayIntro();
    SpawnManager::Instance()->SetEnabled(false);
    SpawnManager::Instance()->StopRoutines();
    // The first 15 cards go to one side and the next 15 to the other, on nodes 0 to 14 each. Card
    // 17, for example, gets node 2 and false.
    for (int i = 0; i < std::ssize(cards); ++i) MatchDriver::Build(cards[i], i % nodes, i % 3, i < nodes);
    // Create spare creeps, because those that have arrived stay in use for a while.
    ObjectPoolManager::New(*Creep_DB::GetPrefab(1)->object, creeps + creeps / 2);
    // Spread the creeps along the road.
    const int stepsBetweenCreeps = std::max(stepsOnTheRoad / std::max(creepsPerSide, 1), 1);
    // With 130 creeps, each side needs 65, so KeepFull runs in every tenth step. With 2000 creeps,
    // the interval is 1, its lower limit.
    for (int step = 0; step < warmUpSteps; ++step) {
        if (step % stepsBetweenCreeps == 0) KeepFull();
        driver.game.PlayFrames();
    }
}

FullMatch::~FullMatch() { engine::Audience::Set(true); }

void FullMatch::KeepFull() {
    GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
    for (const bool isPlayer : {true, false}) {
        // Negative if a side has too many creeps, and then none is added. Otherwise a call adds at
        // most 1 creep for a side of 65, and at most 2 for a side of 1000.
        const int missing = creepsPerSide - SpawnManager::CountActiveCreeps(isPlayer);
        for (int i = std::min(missing, 1 + creepsPerSide / stepsOnTheRoad); i > 0; --i)
            SpawnManager::Instance()->factory.Spawn(*Creep_DB::GetPrefab(1), {.hp = 2e9f},
                                                    SpawnManager::GetCurrentWaveIndex(), *Path::OfSide(isPlayer));
    }
}

void FullMatch::WaitForNextFrame() {
    KeepFull();
    std::this_thread::sleep_for(betweenFrames);
}

static double Milliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

double FullMatch::ProcessorMilliseconds() { return Milliseconds(CLOCK_PROCESS_CPUTIME_ID); }
double FullMatch::PassedMilliseconds() { return Milliseconds(CLOCK_MONOTONIC); }

// Sorts its own copy, so the caller's values keep their order. An empty list makes at() throw.
double FullMatch::Median(std::vector<double> values) {
    std::ranges::sort(values);
    return values.at(values.size() / 2);
}

void FullMatch::Report(benchmark::State& state) {
    state.counters["creeps"] = SpawnManager::CountActiveCreeps(true) + SpawnManager::CountActiveCreeps(false);
    if (!GameControl::IsGamePlaying()) state.SkipWithError("The match has ended");
}
