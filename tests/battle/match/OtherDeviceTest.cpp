#include "game/battle/match/GameControl.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "tests/multiplayer/FakeLink.h"
#include "tests/support/MatchDriver.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

/// Tests what a match accepts from the other device and what it sends there.
class OtherDevice : public testing::Test {
protected:
    OtherDevice() { match.Start(MatchDriver::Duel()); }

    static std::uint32_t Code(std::string_view name) {
        return (*std::ranges::find(AnyRemoteCall::All(), name, &AnyRemoteCall::name))->code;
    }
    static std::uint32_t Code(NetworkGameEvent event) { return static_cast<std::uint32_t>(event); }
    static void Hear(const Sender& sender, auto call, const RemoteValueList& values) {
        RemoteCalls::Receive(sender, Code(call), values);
    }

    MatchDriver match;
};

TEST_F(OtherDevice, GuestCanOnlySurrenderOwnLives) {
    FakeLink link(true);
    Hear(FakeLink::guest, NetworkGameEvent::LostLife, {3, false});
    Hear(FakeLink::guest, NetworkGameEvent::LostLife, {-3, true});
    EXPECT_EQ(GameControl::GetLife(true) + GameControl::GetLife(false), 6);
    Hear(FakeLink::guest, NetworkGameEvent::SurrenderedGame, {3, true});
    Hear(FakeLink::guest, NetworkGameEvent::LostLife, {3, true});
    EXPECT_TRUE(GameControl::Instance()->opponentSurrendered);
    EXPECT_TRUE(GameControl::HasPlayerWon());
    EXPECT_EQ(link.sent.back().call, Code(NetworkGameEvent::EndGameStats));
}

TEST_F(OtherDevice, MasterDecidesGuestsLivesAndStatistics) {
    FakeLink link(false);
    GameControl::LostLife(1, true);
    EXPECT_EQ(GameControl::GetLife(true), 3);
    Hear(FakeLink::master, NetworkGameEvent::LostLife, {1, false});
    EXPECT_EQ(GameControl::GetLife(true), 2);

    GameControl::Surrender();
    ASSERT_EQ(link.sent.size(), 2u);
    EXPECT_EQ(link.sent[0].call, Code(NetworkGameEvent::SurrenderedGame));
    EXPECT_EQ(link.sent[1].values, (RemoteValueList{2, true}));
    Hear(FakeLink::master, NetworkGameEvent::EndGameStats,
         {std::vector{1, 2}, std::vector{900.0f}, std::vector{3}, std::vector{70.0f}});
    EXPECT_EQ(GameControl::Instance()->statistics.GetTowerMVP().cardId, 3)
        << "lists of different lengths should be ignored";
}

TEST_F(OtherDevice, GuestGetsOnlyPaidUpgrades) {
    FakeLink link(true);
    Hear(FakeLink::guest, NetworkGameEvent::UpgradeTower, {2});
    Hear(FakeLink::guest, "BonusRscRPC", {std::vector{500.0f}, 0, true});
    RscManager::GainRsc(15, false);
    for (const int card : {4711, 2}) Hear(FakeLink::guest, NetworkGameEvent::UpgradeTower, {card});
    EXPECT_EQ(TowerUpgrades::LevelOfSlot(false, 2), 1);
    EXPECT_EQ(RscManager::GetRscAmount(false), 5);
    EXPECT_EQ(RscManager::GetRscAmount(true), 90);
}

TEST(CoopGuest, CannotEndTheMatch) {
    MatchDriver match;
    MatchDescription together = MatchDriver::Duel();
    together.type = MatchType::Coop;
    match.Start(together);
    FakeLink link(true);
    RemoteCalls::Receive(FakeLink::guest, static_cast<std::uint32_t>(NetworkGameEvent::LostLife), {1, true});
    EXPECT_FALSE(GameControl::IsGameOver());
}

} // namespace
