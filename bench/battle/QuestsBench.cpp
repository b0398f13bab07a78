#include "bench/battle/FullMatch.h"
#include "engine/scene/Loop.h"
#include "game/quests/QuestManager.h"
#include "game/stats/QuestActions.h"

namespace {

/// All that a player can hold at once, and two quests that count damage. A third one is locked.
void HoldBusyQuests() {
    QuestManager& quests = *QuestManager::Instance();
    quests.CheckQuests(); // the season's first ones take the place of the day's and the week's,
    quests.Tracker().ExpireQuests();
    quests.CheckQuests(); // which come now
    for (const double secondsLocked : {0.0, 0.0, 1e6}) {
        quests.AddCustomQuest(
            {.category = QuestCategory::Special, .type = QuestType::DealDamage, .target = 2'000'000'000});
        quests.Tracker().activeQuests.back().lockedTime = QuestTime::Of(secondsLocked);
    }
}

/// What held quests cost of the player's own match: how many deeds they are told of in a step, times what one costs
/// when nothing of the quests is in the processor's caches.
void HeldQuests(benchmark::State& state) {
    FullMatch match(MatchDriver::Visible::No, 130, FullMatch::shooters, &HoldBusyQuests);
    engine::Subscriber listener;
    int actions = 0, deedsOfSteps = 0;
    QuestActions::onDone.Subscribe(&listener, [&actions](const QuestAction&) { ++actions; });
    std::vector<double> steps, tellings;
    for (auto _ : state) {
        match.WaitForNextFrame();
        actions = 0;
        double start = FullMatch::PassedMilliseconds();
        engine::Loop::Step(engine::Time::FixedStep());
        steps.push_back(FullMatch::PassedMilliseconds() - start);
        deedsOfSteps += actions;

        match.WaitForNextFrame();
        start = FullMatch::PassedMilliseconds();
        QuestActions::Plain(QuestType::DealDamage);
        tellings.push_back(FullMatch::PassedMilliseconds() - start);
    }
    const double step = FullMatch::Median(steps), telling = FullMatch::Median(tellings),
                 deedsAStep = deedsOfSteps / static_cast<double>(state.iterations());
    state.counters["quests"] = static_cast<double>(QuestManager::Instance()->Tracker().activeQuests.size());
    state.counters["step ms"] = step;
    state.counters["deed ms"] = telling;
    state.counters["deeds a step"] = deedsAStep;
    state.counters["share %"] = 100 * deedsAStep * telling / step;
    FullMatch::Report(state);
}
BENCHMARK(HeldQuests)->Iterations(1000)->Unit(benchmark::kMillisecond);

} // namespace
