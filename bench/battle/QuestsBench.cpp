#include "bench/battle/FullMatch.h"
#include "engine/scene/Loop.h"
#include "game/quests/QuestManager.h"
#include "game/stats/Deeds.h"

#include <numeric>
#include <random>

namespace {

/// All that a player can hold at once, and two quests that count every hit. Then there is a third, which is locked.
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

/// Without the slowest steps, in which something else has happened.
double UsualMean(std::vector<double> values) {
    std::ranges::sort(values);
    const auto usual = static_cast<std::ptrdiff_t>(values.size() * 19 / 20);
    return std::accumulate(values.begin(), values.begin() + usual, 0.0) / static_cast<double>(usual);
}

/// What held quests cost in the player's own match. Steps with them and without take turns by chance, so that both
/// kinds see the same fight.
void HeldQuests(benchmark::State& state) {
    FullMatch match(MatchDriver::Seen::No, 130, FullMatch::shooters, &HoldBusyQuests);
    std::vector<ActiveQuest>& held = QuestManager::Instance()->Tracker().activeQuests;
    std::vector<ActiveQuest> putAside;
    const auto wanted = Deeds::wanted;
    std::vector<double> steps[2];
    std::minstd_rand chance(1);
    bool hasQuests = true;
    state.counters["quests"] = static_cast<double>(held.size());
    for (auto _ : state) {
        if ((chance() >> 8 & 1) != hasQuests) {
            hasQuests = !hasQuests;
            held.swap(putAside);
            Deeds::wanted = hasQuests ? wanted : decltype(wanted)();
        }
        match.WaitForNextFrame();
        const double start = FullMatch::ProcessorMilliseconds();
        engine::Loop::Step(engine::Time::FixedStep());
        steps[hasQuests].push_back(FullMatch::ProcessorMilliseconds() - start);
    }
    const double with = UsualMean(steps[true]), without = UsualMean(steps[false]);
    state.counters["ms with"] = with;
    state.counters["ms without"] = without;
    state.counters["share %"] = 100 * (with - without) / with;
    FullMatch::Report(state);
}
BENCHMARK(HeldQuests)->Iterations(4000)->Unit(benchmark::kMillisecond);

} // namespace
