// The game doesn't use `StatManager`. Testers have a sample, to check the database, the panel and the chart.
#include "game/accounts/screens/StatPanel.h"
#include "game/accounts/statistics/StatManager.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/shell/StandardUIController.h"

struct CoinStat : GameStat {
    int coins = 0;

    void Describe(engine::Fields& f) override {
        GameStat::Describe(f);
        f("coins", coins);
    }
};

namespace {

StatManager::StatPeriod chartPeriod = StatManager::StatPeriod::Weekly;

void RecordCoins() {
    CoinStat stat;
    stat.coins = UserData::Instance()->FreemiumCurrency();
    StatManager::Instance()->RecordStat(stat);
}

void FillCoinPanel(StatPanel& panel, const StatManager::List& stats) {
    const std::int64_t end = NbGameManager::GetUtcNowTicks();
    const std::int64_t start = std::min(StatManager::Instance()->GetStartDateTicks(end, chartPeriod), end);
    const StatManager::GroupSize size = StatManager::GetGroupSizeForPeriod(chartPeriod);
    std::vector<float> highest(StatManager::GetGroupDifference(size, start, end) + 1);
    int count = 0;
    for (const auto& stat : stats) {
        if (stat->Timestamp < start || stat->Timestamp > end) continue;
        float& group = highest.at(StatManager::GetGroupDifference(size, start, stat->Timestamp));
        group = std::max(group, static_cast<float>(static_cast<const CoinStat&>(*stat).coins));
        ++count;
    }
    panel.Init(engine::Picture("Icons/coin"), fmt::format("Coins: {}", engine::NameOf(chartPeriod)),
               {{"Recorded", std::to_string(count)}, {"Highest", fmt::format("{:.0f}", std::ranges::max(highest))}},
               highest);
}

void ShowCoinPanel() {
    auto* panel =
        StandardUIController::Instance()->OpenWindow("accounts/Statistics")->GetComponentInChildren<StatPanel>();
    StatManager::Instance()->FetchStats<CoinStat>();
    StatManager::Instance()->OnStatListUpdated(panel, [panel](const std::string& type, const StatManager::List& stats) {
        if (type == engine::TypeName(typeid(CoinStat))) FillCoinPanel(*panel, stats);
    });
}

const testers::Option statPeriodOption{"Statistics", "StatPeriod", &chartPeriod};
const testers::Action recordStatAction{"Statistics", "RecordCoinStat", &RecordCoins, {.needs = &UserData::Available}};
const testers::Action showStatAction{
    "Statistics", "ShowCoinStats", &ShowCoinPanel, {.needs = &StandardUIController::MainMenuActive, .closes = true}};

} // namespace
