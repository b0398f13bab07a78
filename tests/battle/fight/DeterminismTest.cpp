/*
 * Plays the same seeded fight at several frame rates and speeds, with and without a window, and
 * requires the recorded states to be identical. Fight sets up decks and timing and hands its
 * random generator to a Referee, which fills the boards on the first playing step, writes down the
 * state every 50 steps and pauses the match once. Fight then resumes it and returns the record
 * after 3000 steps, which the test compares with the one made at 60 frames.
 */
#include "engine/core/Random.h"
#include "engine/drawing/Audience.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "tests/support/MatchDriver.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

// All lengths are in steps rather than frames, as the number of frames differs between the ways to
// play: the fight lasts 3000 steps and is paused after 1000.
constexpr int stepsPerSecond = 50, fightSteps = 60 * stepsPerSecond, pauseStep = 20 * stepsPerSecond;
constexpr float bossAfterSeconds = 30, toughness = 25;

/// Fills both boards with random cards when the first wave begins, and records the state of the fight once a second.
class Referee : public Stepped {
public:
    engine::Random chance;
    std::vector<std::string> states;
    int steps = 0;

    Referee() : Stepped(StepOrder::PoolReturns) {}

    void OnCreate() override {
        UnitCreep::OnUnitSpawn.Subscribe(this, [](UnitCreep& creep) { creep.hp *= toughness; });
    }

    void OnStep() override {
        // One frame can cover many steps: at 60 frames and 20 times the speed it is about 17.
        // Steps left over in the frame that pauses or ends the fight must not count, or the
        // records would differ in length and `steps` would run past `fightSteps`, which Fight
        // waits for.
        if (!GameControl::IsGamePlaying() || steps == fightSteps) return;
        if (++steps == 1) Begin();
        if (steps % stepsPerSecond == 0) states.push_back(CurrentState());
        // Comes after the recording, since step 1000 is also a whole second and its state belongs
        // in the list.
        if (steps == pauseStep) GameControl::Instance()->gameState = GameControl::GameState::Paused;
    }

    // Numbers are written with as many digits as it takes to tell them apart, so even the smallest
    // deviation changes the text. Towers and creeps appear in the order of their lists, so a
    // different order counts as a difference too.
    static std::string CurrentState() {
        std::string text;
        for (const bool side : {true, false})
            text +=
                fmt::format("{} lives {} hammers {} damage, ", GameControl::GetLife(side),
                            RscManager::GetRscAmount(side), GameControl::Instance()->statistics.Of(side).totalDamage);
        for (const UnitTower* tower : TowerManager::GetActiveTowerList())
            text +=
                fmt::format("{}:{}*{} {}, ", tower->nodeID, tower->PlayerInfoStaticId, tower->level, tower->cooldown);
        for (const Unit* creep : ActiveUnits::GetActiveUnitList())
            text += fmt::format("{} at {} {}, ", creep->hp, creep->GetPos().x, creep->GetPos().z);
        return text;
    }

private:
    void Begin() {
        // Enough lives that creeps passing through don't end the match before the last step.
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        SpawnManager::Instance()->bosses.timeToNextBoss = bossAfterSeconds;
        const int cards = static_cast<int>(Tower_DB::GetList().size());
        for (const bool side : {true, false}) {
            RscManager::GainRsc(1000, side);
            // Values in braces are evaluated from left to right, so the card is drawn before the
            // level and a seed always gives the same boards. The upper bound of Range is excluded,
            // which keeps the card a valid index.
            while (!TowerManager::IsBoardFull(side))
                TowerManager::BuildTower({.prefab = Tower_DB::GetItem(chance.Range(0, cards)),
                                          .isPlayer = side,
                                          .level = chance.Range(0, 3)});
        }
    }
};

struct Way {
    const char* name;
    double framesPerSecond;
    float timeScale = 1;
    bool seen = true;
};

std::vector<std::string> Fight(MatchDriver& match, int seed, const Way& way) {
    engine::Random chance(static_cast<std::uint64_t>(seed));
    MatchDescription duel = MatchDriver::Duel(static_cast<std::uint32_t>(seed));
    for (MatchSide* side : {&duel.player, &duel.opponent}) {
        side->driver = "RandomDriver";
        side->deck.clear();
        // A card that is already in the deck is drawn again, so the deck ends up with distinct
        // cards.
        while (side->deck.size() < MatchSide::deckSize) {
            const int card = chance.Range(0, static_cast<int>(Tower_DB::GetList().size()));
            if (side->FindCard(card) == nullptr) side->deck.push_back({.id = card});
        }
    }
    engine::Audience::Set(way.seen);
    engine::Time::SetScale(way.timeScale);
    // At 25 frames a frame covers two steps, at 144 some frames cover none, and at 5 a frame
    // covers ten.
    match.game.frameSeconds = 1 / way.framesPerSecond;
    match.Start(duel, way.seen ? MatchDriver::Visible::Yes : MatchDriver::Visible::No);
    auto& referee = *engine::SceneObject::Create("Referee")->AddComponent<Referee>();
    // The referee continues the sequence where the decks left it, so the boards depend on the seed
    // as well.
    referee.chance = chance;

    match.game.WaitUntil(GameControl::IsGamePaused, 60);
    const std::string paused = Referee::CurrentState();
    match.game.PlayFrames(37); // a pause of a different length at each frame rate
    EXPECT_EQ(Referee::CurrentState(), paused) << "changed during the pause";
    GameControl::Instance()->gameState = GameControl::GameState::Playing;
    match.game.WaitUntil([&] { return referee.steps == fightSteps; }, 60);
    return referee.states;
}

/// KORVANE_FIGHTS is the number of seeds to try, and KORVANE_FIRST_FIGHT the first of them.
TEST(Fight, SameAtEveryFrameRateAndSpeed) {
    const Way usual{"60 frames", 60};
    const Way others[] = {
        {"25 frames", 25}, {"144 frames", 144}, {"20 times as fast", 60, 20}, {"without a window", 5, 1, false}};
    MatchDriver match;
    const int first = RepeatCount("KORVANE_FIRST_FIGHT", 63);
    for (int seed = first; seed < first + RepeatCount("KORVANE_FIGHTS", 1); ++seed) {
        const std::vector<std::string> expected = Fight(match, seed, usual);
        ASSERT_GT(GameControl::Instance()->statistics.Of(true).totalDamage, 1000) << "hardly anything happened";
        for (const Way& way : others) {
            const std::vector<std::string> states = Fight(match, seed, way);
            // Both records have one entry per second of the fight, 60 in all. If the search
            // reaches the end, every second agrees; otherwise it stops at the first difference,
            // and index 4 is reported as second 5.
            const auto [one, other] = std::ranges::mismatch(expected, states);
            EXPECT_TRUE(one == expected.end())
                << "seed " << seed << ", " << way.name << ", second " << one - expected.begin() + 1 << ":\n"
                << *one << "\n"
                << *other;
        }
    }
}

} // namespace
