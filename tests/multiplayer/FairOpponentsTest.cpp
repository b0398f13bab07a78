#include "game/battle/board/TowerIDs.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/core/NbGameManager.h"
#include "game/multiplayer/Matchmaking.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/record/UserData.h"
#include "services/realtime/RoomClient.h"
#include "tests/multiplayer/Device.h"
#include "tests/support/MatchDriver.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>

using namespace NbPlayTests;
using namespace TDCore;
using services::realtime::RoomClient;

namespace {

int spoiltMatches = 0;

void Search(Device& device, MatchType type, bool isFirst) {
    RemoteSettings& settings = NbGameManager::settings;
    settings.maxMatchmakingPing = 10'000; // as if the connection had been good when the players met
    settings.pvpMinSearchTimeAB = settings.pvpMaxSearchTimeAB = 15;
    settings.coopMinSearchTimeAB = settings.coopMaxSearchTimeAB = 15;
    UserData::Instance()->SetTotalTrophyAmount(100);
    if (CoopEntries::Count() == 0) CoopEntries::IncreaseCoopCount(1);
    device.WaitForOther();
    device.game.Wait(isFirst ? 0.1 : 2);
    MatchStart::StartFindingOpponent(type);
    Matchmaking::RequestRandomMatch(type, 100);
    device.WaitForBoards();
    ASSERT_TRUE(GameController::IsWithStranger());
}

/// Returns the distance that the player's first creep still has to walk.
float DistanceLeft() {
    const UnitCreep* first = ActiveUnits::GetFurthestCreep(true, false);
    return first != nullptr ? first->GetDistToEnd() : std::numeric_limits<float>::max();
}

/// Loses the connection or hides the window again and again, and always returns to the match.
class Mishaps {
public:
    Mishaps(Device& device, unsigned seed) : device(device), random(seed) {}

    void PlayToTheEnd() {
        while (!GameControl::IsGameOver()) {
            Wait(2 + Below(40));
            switch (Below(5)) {
            case 0: // just before a creep arrives
                for (int left = 40; left > 0 && DistanceLeft() > 3 + Below(6); --left) Wait(0.5);
                SetOffline(3);
                break;
            case 1: SetOffline(1 + Below(20)); break;
            case 2:
            case 3:
                if (!GameControl::IsGameOver()) device.PutInBackground(Below(10) * (Below(5) == 0 ? 9 : 1));
                break;
            default: break;
            }
        }
    }

    double longestStandstill = 0; ///< As a guest, the most seconds in which the creeps' hit points didn't change.

private:
    int Below(unsigned count) { return static_cast<int>(random() % count); }

    void SetOffline(double seconds) {
        device.SetOffline(true);
        Wait(seconds);
        device.SetOffline(false);
        Wait(1);
    }
    void Wait(double seconds) {
        for (; seconds > 0 && !GameControl::IsGameOver(); seconds -= 0.5) {
            device.game.Wait(0.5);
            DetectStandstill();
            for (const char* button : {"Reconnect", "Okay"})
                if (!GameControl::IsGameOver() && FindButtonWithText(button)) ClickButtonWithText(device.game, button);
        }
    }

    void DetectStandstill() {
        float health = 0;
        for (const Unit* creep : ActiveUnits::GetActiveUnitList()) health += creep->hp;
        const bool isFollowing = GameControl::Instance()->inGameNetworkState == InGameNetworkState::ConnectedAndReady &&
                                 !RemoteCalls::IsMaster() && GameControl::HasGameStarted();
        standstill = std::exchange(creepsHealth, health) != health || !isFollowing ? 0 : standstill + 0.5;
        longestStandstill = std::max(longestStandstill, standstill);
    }

    Device& device;
    std::mt19937 random;
    double standstill = 0;
    float creepsHealth = 0;
};

/// The host opens the room, so its game runs the match.
void MeetStranger(Device& device) {
    onOpponentUnusableE.Subscribe(+[] { ++spoiltMatches; });
    Search(device, MatchType::Multiplayer, device.isHost);
}

class FairOpponents : public testing::TestWithParam<MatchType> {};

} // namespace

TEST(FairOpponent, MayFightBossForFourMinutes) {
    Device::PlayBoth({}, [](Device& device) {
        MeetStranger(device);
        SpawnManager::Instance()->bosses.bossTimerList = {12};
        UnitCreep::OnUnitSpawn.Subscribe(&device.game, [](UnitCreep& creep) { creep.hp *= creep.isBoss ? 100 : 1; });
        for (int node = 0; device.isHost && node < 15; ++node)
            for (const bool isPlayer : {true, false}) MatchDriver::Build(TowerIDs::Flame0, node, 0, isPlayer);
        device.game.WaitUntil(&SpawnManager::IsBossWave, 90, "the boss");
        device.game.Wait(8);
        std::map<Unit*, glm::vec3> places; // as if slowing cards held the bosses there
        for (int left = 240 * 10; left > 0; --left, device.game.Wait(0.1))
            for (Unit* boss : ActiveUnits::GetActiveUnitList())
                if (device.isHost)
                    boss->Transform().SetPosition(places.try_emplace(boss, boss->GetPos()).first->second);
        EXPECT_TRUE(SpawnManager::IsBossWave());
        device.game.WaitUntil(&GameControl::IsGameOver, 600, "the result");
        const std::string result = GameControl::HasPlayerWon() ? "won" : "lost";
        EXPECT_NE(device.WaitForOther(result), result);
        EXPECT_EQ(spoiltMatches, 0);
    });
}

TEST(FairOpponent, MayDelayFirstWave) {
    Device::PlayBoth({}, [](Device& device) {
        MeetStranger(device);
        if (device.isHost) {
            device.PutInBackground(45);
        } else {
            device.SetOffline(true);
            device.game.Wait(6);
            device.SetOffline(false);
            device.game.Wait(0.5);
            ClickButtonWithText(device.game, "Reconnect");
        }
        device.game.WaitUntil(&GameControl::HasGameStarted, 60);
        device.ExpectEqualMatches();
        EXPECT_EQ(spoiltMatches, 0);
    });
}

TEST(FairOpponent, MayTakeLifeWhileOtherIsAway) {
    Device::PlayBoth({}, [](Device& device) {
        MeetStranger(device);
        device.game.WaitUntil(&GameControl::HasGameStarted, 60);
        device.WaitForOther();
        if (!device.isHost) device.PutInBackground(3);
        else device.game.Wait(1), GameControl::LostLife(1, false);
        device.ExpectEqualMatches();
        EXPECT_EQ(GameControl::GetLife(!device.isHost), 2);
        EXPECT_EQ(spoiltMatches, 0);
    });
}

TEST(FairOpponent, PlaysOnWhileMasterIsAway) {
    Device::PlayBoth({}, [](Device& device) {
        MeetStranger(device);
        device.game.WaitUntil(&GameControl::HasGameStarted, 60);
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        device.WaitForOther();
        device.game.Wait(device.isHost ? 1 : 0);
        device.PutInBackground(device.isHost ? 240 : 5);
        if (!device.isHost)
            device.game.WaitUntil([] { return SpawnManager::GetBossRound() > 0; }, 200, "the next round");
        device.ExpectEqualMatches();
        EXPECT_EQ(RemoteCalls::IsMaster(), !device.isHost);
        EXPECT_EQ(spoiltMatches, 0);
    });
}

/// For many matches in a row, set KORVANE_MATCHES=50 KORVANE_SEED=7, and KORVANE_GOOD_LINE=1 for a fast connection.
TEST_P(FairOpponents, FinishTheirMatch) {
    const int seed = RepeatCount("KORVANE_SEED", 1);
    const NetworkConditions bad{.delay = 0.4, .jitter = 0.05, .lateShare = 0.05, .seed = static_cast<unsigned>(seed)};
    const NetworkConditions good{.delay = 0.02, .jitter = 0.01, .seed = static_cast<unsigned>(seed)};
    Device::PlayBoth({.conditions = RepeatCount("KORVANE_GOOD_LINE", 0) != 0 ? good : bad}, [&](Device& device) {
        onOpponentUnusableE.Subscribe(+[] { ++spoiltMatches; });
        for (int match = 0; match < RepeatCount("KORVANE_MATCHES", 1) && !HasFailure(); ++match) {
            Search(device, GetParam(), device.isHost == (match % 2 == 0));
            if (HasFailure()) return;
            // Some matches should end soon, others should have many bosses.
            if (RemoteCalls::IsMaster())
                for (const bool isPlayer : {true, false}) RscManager::GainRsc(match % 4 * 300, isPlayer);
            device.PlayByItself();
            float farthest = 0;
            onLifeChangedE.Subscribe(GameControl::Instance().Get(), [&](int) {
                if (!RemoteCalls::IsMaster()) farthest = std::max(farthest, DistanceLeft());
            });
            Mishaps mishaps(device, 1000 * seed + 2 * match + (device.isHost ? 1 : 0));
            mishaps.PlayToTheEnd();
            ASSERT_EQ(spoiltMatches, 0) << "in match " << match;
            const bool hasLost = !GameControl::HasPlayerWon();
            EXPECT_TRUE(device.WaitForOther(hasLost ? "lost" : "won") == "lost" || hasLost)
                << "both players can't have won";
            fmt::print("{:.0f} s, {} waves, the longest standstill {:.1f} s, a life lost at {:.1f}\n",
                       GameControl::Instance()->playTime, SpawnManager::GetCurrentWaveIndex() + 1,
                       mishaps.longestStandstill, farthest);
            device.game.LoadScene("StandardMenu");
            device.game.frameSeconds = 0.5; // players who lost early may avoid strangers for ten minutes
            device.game.Wait(10 * 60);
            device.game.frameSeconds = engine::Time::FixedStep();
            device.game.Wait(5);
        }
    });
}
INSTANTIATE_TEST_SUITE_P(, FairOpponents, testing::Values(MatchType::Multiplayer, MatchType::MultiplayerCoop),
                         [](const auto& mode) { return mode.index == 0 ? "Versus" : "Coop"; });
