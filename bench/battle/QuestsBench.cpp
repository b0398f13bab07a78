#include "bench/battle/FullMatch.h"
#include "engine/scene/Loop.h"
#include "game/quests/QuestManager.h"
#include "game/stats/QuestActions.h"

namespace {

/// Gives the player the quests of the season, the week and the day, and three more that count damage. One of these is
/// locked.
void HoldBusyQuests() {
    QuestManager& quests = *QuestManager::Instance();
    quests.CheckQuests(); // by now, the season's first quests have replaced those of the day and the week
    quests.Tracker().ExpireQuests();
    quests.CheckQuests(); // creates new ones for the day and the week
    for (const double secondsLocked : {0.0, 0.0, 1e6}) {
        quests.AddCustomQuest(
            {.category = QuestCategory::Special, .type = QuestType::DealDamage, .target = 2'000'000'000});
        quests.Tracker().activeQuests.back().lockedTime = QuestTime::Of(secondsLocked);
    }
}

/// Measures the share of quests in the cost of the player's own match: the number of actions that are reported to the
/// quests in a step, times the cost of one action after a pause.
void HeldQuests(benchmark::State& state) {
    FullMatch match(MatchDriver::Visible::No, 130, FullMatch::shooters, &HoldBusyQuests);
    engine::Subscriber listener;
    int actions = 0, actionsInSteps = 0;
    QuestActions::onDone.Subscribe(&listener, [&actions](const QuestAction&) { ++actions; });
    std::vector<double> steps, reports;
    for (auto _ : state) {
        match.WaitForNextFrame();
        actions = 0;
        double start = FullMatch::PassedMilliseconds();
        engine::Loop::Step(engine::Time::FixedStep());
        steps.push_back(FullMatch::PassedMilliseconds() - start);
        actionsInSteps += actions;

        match.WaitForNextFrame();
        start = FullMatch::PassedMilliseconds();
        QuestActions::Plain(QuestType::DealDamage);
        reports.push_back(FullMatch::PassedMilliseconds() - start);
    }
    const double step = FullMatch::Median(steps), report = FullMatch::Median(reports),
                 actionsPerStep = actionsInSteps / static_cast<double>(state.iterations());
    state.counters["quests"] = static_cast<double>(QuestManager::Instance()->Tracker().activeQuests.size());
    state.counters["step ms"] = step;
    state.counters["action ms"] = report;
    state.counters["actions per step"] = actionsPerStep;
    state.counters["share %"] = 100 * actionsPerStep * report / step;
    FullMatch::Report(state);
}
BENCHMARK(HeldQuests)->Iterations(1000)->Unit(benchmark::kMillisecond);

} // namespace
