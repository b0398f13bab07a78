/*
 * Once a match is over, counts out up to two tiles on its results, one after the other. The first
 * shows a win in a special event, the second the event points from the match's creeps. A routine
 * that starts on enabling waits for the end of the game and pauses before each tile, whether or
 * not the tile will show.
 */
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/screens/results/RewardTile.h"
#include "game/battle/waves/creeps/EventCreeps.h"
#include "game/events/points/PointEventInfoHandler.h"
#include "game/ui/kit/Parts.h"

/// Adds the event rewards of a match to its results: a win in a run, and event points.
class EventResults : public engine::Component {
public:
    void OnEnable() override { StartRoutine(CountOut()); }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("win", win)("points", points);
    }

private:
    engine::Routine CountOut() {
        constexpr float beforeEach = 0.6f;
        co_await engine::Until(&TDCore::GameControl::IsGameOver);
        co_await engine::RealSeconds(beforeEach);
        if (GameController::IsSpecialEventGame() && Settlement::Last().result == MatchResult::Win) win->ShowAmount(1);

        co_await engine::RealSeconds(beforeEach);
        const auto& creeps = TDCore::EventCreeps::running;
        // Both are needed: without points there is nothing to count, and without an active event
        // there is no icon for them.
        const auto event = creeps && creeps->pointsThisGame > 0 ? PointEventInfoHandler::Active() : std::nullopt;
        if (!event) co_return;
        Parts(*points->object).Picture("Icon", event->IconSprite());
        points->ShowAmount(creeps->pointsThisGame);
    }

    engine::Ref<TDCore::RewardTile> win, points;
};

static const engine::Registered<EventResults> registeredEventResults;
