/*
 * Tests the wheel in two parts: which entries the catalog draws, and whether a spin reports the
 * wedge that it stops at. The first needs only seeded random numbers; the second opens the wheel
 * in a running game, at a short and a long frame time.
 */
#include "engine/core/Random.h"
#include "game/core/testers/SROptions.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/wheel/screens/RouletteWheel.h"
#include "game/progression/wheel/screens/WheelItem.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

TEST(Wheel, DrawsOnlyValidEntries) {
    const RouletteEntry coin{1, "coin", "", 5, 3}, weightless{2, "gem", "", 5, 0}, typeless{3, "", "", 5, 9};
    for (int seed = 0; seed < 20; ++seed) {
        engine::Random random(seed);
        // Only `coin` may be drawn, so it must fill all 8 places, although `typeless` has three
        // times its weight.
        EXPECT_EQ(
            std::ranges::count(RouletteCatalog::Draw({weightless, coin, typeless}, 8, random), 1, &RouletteEntry::uid),
            8);
        EXPECT_TRUE(RouletteCatalog::Draw({weightless, typeless}, 8, random).empty());
    }
}

TEST(Wheel, ReportsPrizeUnderStopperOnce) {
    GameDriver game;
    game.StartGame();
    for (const double frameSeconds : {1.0 / 60, 0.2}) { // in a long frame several pins pass
        game.frameSeconds = frameSeconds;
        SROptions::Press("ShowWheel");
        game.Wait(1);
        auto& wheel = *engine::SceneManager::FindFirst<RouletteWheel>();
        std::vector<RouletteEntry> entries;
        for (int uid = 0; uid < 50; ++uid) entries.push_back({uid, "coin", "", uid, 1, "red"});
        std::vector<int> prizes;
        wheel.Configure(entries, [&](const RouletteEntry& prize) { prizes.push_back(prize.uid); });
        game.Tap("Content/Spin");
        game.Wait(10);
        // The second tap must not start another spin. It would also add a second prize to the
        // list.
        game.Tap("Content/Spin");
        EXPECT_FALSE(wheel.IsSpinning());

        // The wedge whose up direction points highest is the one under the stopper. Comparing
        // whole vectors checks both the prize and that it was reported exactly once.
        const auto wedges = game.Find("Disc").GetComponentsInChildren<WheelItem>();
        const WheelItem* upright =
            std::ranges::max(wedges, {}, [](const WheelItem* wedge) { return wedge->Transform().Up().y; });
        EXPECT_EQ(prizes, std::vector{upright->ThisEntry().uid});
        // Otherwise FindFirst could return this wheel in the next round, and its callback would
        // refer to a list that no longer exists.
        engine::Destroy(wheel.object);
    }
}
