/*
 * Plays one match on two devices at once, host and guest, and checks that tower skills act alike
 * on both for the guest's side. The host builds the guest's towers, the guest merges them, and
 * each device records which skills acted on that side. Both must end with the same list and the
 * same boards, so each merge starts only after both devices have reached the same point.
 */
#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "tests/multiplayer/Device.h"
#include "tests/support/MatchDriver.h"

#include <gtest/gtest.h>

using namespace TDCore;
using namespace TowerIDs;

TEST(TwoPlayers, GuestsSkillsWorkOnBothDevices) {
    Device::PlayBoth({.conditions = {.delay = 0.05}}, [](Device& device) {
        GameDriver& game = device.game;
        const std::vector<int> cards{Air3, Machine12, Clone15, Flame0, Freeze1};
        device.StartMatch(MatchType::Multiplayer, cards); // with their skills
        game.WaitUntil(GameControl::IsGamePlaying, 20);
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 100;

        // False on the host and true on the guest, where true means the device's own side. Both
        // devices thus look at the same towers, the guest's.
        const bool guests = !device.isHost;
        const auto on = [&](int node) -> UnitTower& { return MatchDriver::TowerOn(node, guests); };
        std::vector<int> signs;
        engine::Subscriber listener;
        LevelPerk::onActedE.Subscribe(&listener, [&](const LevelPerk& skill, bool isPlayer, const glm::vec3&) {
            if (isPlayer == guests) signs.push_back(skill.towerStaticId);
        });
        const auto guestMerges = [&](int from, int to) {
            // Only the guest merges, but both devices wait, so the host has time to receive the
            // merge before its board is checked.
            device.WaitForOther();
            if (!device.isHost) TowerManager::MergeTower(on(from), on(to));
            game.Wait(0.5);
        };
        device.WaitForOther();
        if (device.isHost)
            for (const int node : {0, 1, 2}) MatchDriver::Build(cards[node], node, 0, guests);
        game.Wait(0.5);
        EXPECT_LT(on(0).GetCooldown(), on(0).Level().cooldown);

        guestMerges(1, 0);
        EXPECT_EQ(on(0).PlayerInfoStaticId, Machine12);
        guestMerges(2, 1);
        EXPECT_EQ(on(2).PlayerInfoStaticId, Air3);
        game.Wait(20);
        EXPECT_TRUE(on(2).scripts.sign.progress) << "the tower should be a clone again, and recover";
        guestMerges(2, 1);
        EXPECT_EQ(on(2).PlayerInfoStaticId, Clone15);
        EXPECT_EQ(signs, (std::vector<int>{Air3, Air3, Machine12, Air3, Clone15, Clone15}));
        device.ExpectEqualMatches();
    });
}
