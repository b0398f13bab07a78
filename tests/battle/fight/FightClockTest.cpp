/*
 * Checks the clock that drives the fight in steps of a fiftieth of a second: in which order its
 * members step, how long routines wait, and that tower previews leave the fight alone. Member is a
 * stand-alone participant whose step is any function, so a test can log the order of calls or
 * spawn further members in the middle of a step.
 */
#include "game/battle/fight/FightClock.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/opponents/CassetteController.h"
#include "tests/battle/Battle.h"
#include "tests/battle/board/MatchWithoutCreeps.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

class Member : public Stepped {
public:
    std::function<void()> step;

    Member() : Stepped(StepOrder::Drivers) {}
    static Member& Of(StepOrder order, std::function<void()> step) {
        engine::SceneObject* object = engine::SceneObject::Create("Member");
        // The object stays inactive until order and function are set. Otherwise the component
        // could join the clock as a driver, the order given in its constructor, and call an empty
        // function.
        object->SetActive(false);
        Member& member = *object->AddComponent<Member>();
        member.SetStepOrder(order);
        member.step = std::move(step);
        object->SetActive(true);
        return member;
    }
    void OnStep() override { step(); }

    // Many waits in a row make rounding errors add up. Waits of 0.005 seconds are shorter than a
    // step, yet 2000 of them must still take 10 seconds.
    engine::Routine WaitOften(int times, double seconds, std::int64_t* lastStep) {
        for (int i = 0; i < times; ++i) co_await engine::StepSeconds(seconds);
        *lastStep = FightClock::Steps();
    }
};

TEST(FightClock, StepsByKindThenAge) {
    Battle battle;
    std::string walked;
    const auto add = [&](StepOrder order, char name) -> Member& {
        return Member::Of(order, [&walked, name] { walked += name; });
    };
    add(StepOrder::Traps, 'x');
    Member& first = add(StepOrder::Creeps, 'a');
    add(StepOrder::Creeps, 'b');
    // Acts once, in the first step and before the creeps, while `walked` is still empty. The new
    // creep 'c' has to sit out that step, and the exception must not keep the others from
    // stepping.
    Member::Of(StepOrder::WaveClock, [&] {
        if (!walked.empty()) return;
        add(StepOrder::Creeps, 'c');
        throw std::runtime_error("Only this one fails");
    });
    battle.game.ExpectError("Only this one fails");
    battle.Steps(2);
    EXPECT_EQ(walked, "abxabcx") << "whatever a step spawns should begin in the next one";

    // Switching the object off and on moves 'a' behind 'b' and 'c', but still ahead of the trap,
    // as kind goes before age.
    first.object->SetActive(false);
    first.object->SetActive(true);
    battle.Steps(1);
    EXPECT_EQ(walked, "abxabcxbcax") << "once it is activated again, it should count as the youngest";
}

TEST(FightClock, WaitsKeepTimeAtEverySpeed) {
    Battle battle;
    Member& member = Member::Of(StepOrder::Drivers, [] {});
    for (const float scale : {1.0f, 20.0f}) {
        // Each pair adds up to 10 seconds, which is 500 steps.
        for (const auto& [times, seconds] : {std::pair{25, 0.4}, {200, 0.05}, {2000, 0.005}}) {
            engine::Time::SetScale(scale);
            const std::int64_t start = FightClock::Steps();
            std::int64_t end = -1;
            member.StartRoutine(member.WaitOften(times, seconds, &end));
            GameControl::Instance()->gameState = GameControl::GameState::Paused;
            // The pause outlasts the 10 seconds of waiting, so a routine that counted paused time
            // would end with the wrong number of steps.
            battle.game.Wait(11);
            GameControl::Instance()->gameState = GameControl::GameState::Playing;
            battle.game.WaitUntil([&] { return end >= 0; }, 11);
            EXPECT_EQ(end - start, 500) << times << " waits at " << scale << " times the speed";
        }
    }
}

TEST(TowerPreviews, DontAffectTheFight) {
    MatchWithoutCreeps boards;
    const UnitTower& neighbour = boards.Build(3, 7);
    // These are copies, so drawing from them doesn't advance the game's own generators. If a
    // preview had drawn a number, the next values compared below would no longer match.
    engine::Random combat = CassetteController::GetRandom(true, false), match = MatchRandom::Get();
    for (const UnitTower* card : Tower_DB::GetList())
        card->CreatePreview(true, 2, TowerManager::GetNodePosition(true, 6));
    boards.game.PlayFrames(2);
    EXPECT_EQ(boards.Towers(), "7:Air*1");
    EXPECT_TRUE(neighbour.effects.allEffectList.empty());
    EXPECT_EQ(engine::SceneManager::FindFirst<TrapObject>(), nullptr);
    EXPECT_EQ(CassetteController::GetRandom(true, false).NextInt(), combat.NextInt());
    EXPECT_EQ(MatchRandom::Get().NextInt(), match.NextInt());
}

} // namespace
