/*
 * Checks how a wave's creeps are drawn from a list of weighted kinds, without waiting for any of
 * them to spawn. Attributes give a number for each wave, the odds decide which kinds are chosen,
 * and the total is then shared out among the subwaves.
 */
#include "game/battle/units/databases/Creep_DB.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

// The same value for every wave, as it grows by 0.
GenAttribute Always(float value) { return {value, 0}; }
GenItem Item(const char* kind, float odds) { return {.prefab = TemplateOf<UnitCreep>(kind), .attOdds = Always(odds)}; }

TEST(SpawnGenerator, AttributesStayWithinLimits) {
    const GenAttribute attribute{.startValue = 3, .incrementRate = 0.5f, .limitMin = 3.5f, .limitMax = 10};
    // The value is 3 + 0.5 per wave, kept between 3.5 and 10: wave 0 would give 3 and wave 30
    // would give 18. Halves are rounded to the even number, so 3.5 and 4.5 both become 4.
    for (const auto& [wave, value, whole] : {std::tuple{0, 3.5f, 4}, {3, 4.5f, 4}, {5, 5.5f, 6}, {30, 10.0f, 10}}) {
        EXPECT_EQ(attribute.GetValue(wave), value);
        EXPECT_EQ(attribute.GetValueInt(wave), whole);
    }
    EXPECT_EQ(SpawnGenerator::ChooseOption(std::vector{0.0f, 0.0f}), -1);
    EXPECT_EQ(SpawnGenerator::ChooseOption(std::vector{0.0f, 2.0f, 0.0f}), 1);
}

TEST(SpawnGenerator, SharesCreepsByOdds) {
    Waves match;
    SpawnGenerator generator{.attSubWaveCount = Always(3), .attTotalUnitCount = Always(10)};
    generator.genItemList = {Item("Creep_Base", 1), Item("Creep_Speeder", 2)};
    generator.genItemList[0].maxWave = 200;
    generator.genItemList[1].minWave = 1;
    generator.genItemList[1].maxWave = 200;
    EXPECT_EQ(generator.Generate(0).subWaveList.size(), 2u) << "one for each road";

    generator.limitSubWaveCountToPath = false;
    // The second kind is allowed from wave 1 on, so wave 0 can only use the first.
    for (const SubWave& subWave : generator.Generate(0).subWaveList) EXPECT_EQ(subWave.prefab->prefabID, 0);
    std::set<std::multiset<int>> splits;
    for (int wave = 1; wave <= 200; ++wave) {
        std::multiset<int> counts;
        for (const SubWave& subWave : generator.Generate(wave).subWaveList) counts.insert(subWave.spawnCount);
        splits.insert(counts);
    }
    // Shares follow the odds of the chosen kinds, each rounded by itself, so the sum can miss 10.
    // Three equal kinds get 3.33 each, odds of 1, 1 and 2 give 2.5, 2.5 and 5, and odds of 1, 2
    // and 2 give 2, 4 and 4.
    EXPECT_EQ(splits, (std::set<std::multiset<int>>{{3, 3, 3}, {2, 2, 5}, {2, 4, 4}}));

    match.game.ExpectError("no unit is eligible");
    // Wave 201 lies past both kinds' last wave.
    EXPECT_TRUE(generator.Generate(201).subWaveList.empty());

    // Adds the missing kinds from the database but keeps the settings of those already listed.
    generator.UpdateUnitList();
    EXPECT_EQ(generator.genItemList.size(), Creep_DB::GetList().size());
    EXPECT_EQ(generator.genItemList[0].maxWave, 200);
}

} // namespace
