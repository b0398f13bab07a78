#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/waves/SpawnManager.h"
#include "tests/multiplayer/Device.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

std::size_t TowerCount(bool isPlayer) { return TowerManager::GetActiveTowerList(isPlayer).size(); }

/// Returns the seconds until the purchased tower appears on this device. Both devices call this in the same frame.
double TimePurchase(Device& device, bool isBuyer) {
    const std::size_t before = TowerCount(isBuyer);
    const double start = device.Now();
    if (isBuyer) {
        EXPECT_EQ(TowerManager::BuyTower(true), TowerManager::Purchase::Bought);
    }
    device.game.WaitUntil([&] { return TowerCount(isBuyer) > before; });
    return device.Now() - start;
}

void ClearBoards(Device& device) {
    for (const bool isPlayer : {true, false}) {
        if (!device.isHost) break;
        TowerManager::DestroyAllTowers(isPlayer);
        TowerManager::GetSide(isPlayer).spawnCounter = 0;
        RscManager::GainRsc(1000, isPlayer);
    }
    device.game.WaitUntil([] { return TowerManager::GetActiveTowerList().empty(); });
    device.ExpectEqualMatches();
}

} // namespace

TEST(PurchaseDelay, GuestsTowerAppearsWithinTwoFrames) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch();
        const double frames = TimePurchase(device, !device.isHost) / engine::Time::FixedStep();
        EXPECT_LE(std::lround(frames), 1 + 2); // the frame of the purchase, and two more
        device.WaitForOther();
    });
}

/// With KORVANE_OVER_SERVER=1, this uses a real server in real time.
TEST(PurchaseDelay, StaysShortOnBadConnection) {
    const NetworkConditions conditions{.delay = 0.2,
                                       .jitter = 0.05,
                                       .lateShare = RepeatCount("KORVANE_LATE_PERCENT", 2) / 100.,
                                       .seed = static_cast<unsigned>(RepeatCount("KORVANE_SEED", 1))};
    Device::PlayBoth(
        {.conditions = conditions, .overServer = RepeatCount("KORVANE_OVER_SERVER", 0) != 0}, [&](Device& device) {
            constexpr int perBoard = 12;
            device.StartMatch();
            SpawnManager::Instance()->bosses.bossTimerList = {1e6}; // a boss might remove towers
            device.game.WaitUntil(&GameControl::HasGameStarted, 20);

            std::mt19937 pauses(conditions.seed);
            const int count = RepeatCount("KORVANE_PURCHASES", 60); // the guest's; the host makes a third as many
            std::array<int, 2> made{}, soon{};
            for (int i = 0; i < count; ++i) {
                if (device.isHost) GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
                if (i % perBoard == 0) ClearBoards(device);
                for (const bool isHosts : {false, true}) {
                    if (isHosts && i % 3 != 0) continue;
                    device.game.PlayFrames(static_cast<int>(pauses() % 40));
                    device.WaitForOther();
                    ++made[isHosts];
                    soon[isHosts] += TimePurchase(device, isHosts == device.isHost) <= 0.6;
                }
                if (i % perBoard == perBoard - 1) device.ExpectEqualMatches();
            }
            device.WaitForOther();
            if (device.isHost) return; // the guest is the last to see any tower
            fmt::print("{} of the guest's {} purchases and {} of the host's {} appeared within 0.6 s\n", soon[0],
                       made[0], soon[1], made[1]);
            EXPECT_GE(soon[0], 0.95 * made[0]);
            EXPECT_GE(soon[0] + soon[1], 0.95 * (made[0] + made[1]));
        });
}
