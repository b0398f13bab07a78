#include "game/battle/board/TowerManager.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/testers/Option.h"
#include "game/testers/match/TestedFight.h"

namespace FightOptions {
namespace {

using namespace TDCore;

float testCreepHp = 100'000;
std::string nextBossTitle;

int PreSetBuilding() { return TowerManager::Available() ? TowerManager::Instance()->rules.PreSetBuildingOverride : -1; }
void SetPreSetBuilding(int place) {
    if (TestedFight::BeginChange())
        TowerManager::Instance()->rules.PreSetBuildingOverride = std::clamp(place, -1, TowerManager::deckSize - 1);
}

SpawnManager& Waves() { return *SpawnManager::Instance(); }
bool IsInTestMode() { return TestedFight::MayChange() && Waves().testCreep.IsTestMode(); }

testers::Action Change(int sort, const char* name, void (*change)(), bool (*needs)() = &TestedFight::MayChange) {
    return {"Fight",
            name,
            [change] {
                if (TestedFight::BeginChange()) change();
            },
            {.sort = sort, .needs = needs}};
}

const testers::Option options[] = {
    {"Overrides", "PreSetBuilding", &PreSetBuilding, &SetPreSetBuilding},
    {"Fight", "NextBossTitle", &nextBossTitle, {.sort = 2}},
    {"Fight", "TestCreepHp", &testCreepHp, {.step = 10'000, .min = 1, .sort = 5}},
};
const testers::Action actions[] = {
    Change(1, "DestroyAllTowers", [] { TowerManager::DestroyAllTowers(true); }),
    Change(3, "QueueNextBoss", [] { Waves().bosses.roll.testingBossTitles.push_back(nextBossTitle); }),
    Change(4, "EnterTestMode", [] { Waves().testCreep.EnterTestMode(); }),
    Change(
        6, "SpawnTestCreep", [] { Waves().testCreep.SpawnTestCreep(true, testCreepHp); }, &IsInTestMode),
    Change(
        7, "ClearTestCreep", [] { Waves().testCreep.ClearTestCreep(); }, &IsInTestMode),
};

} // namespace
} // namespace FightOptions
