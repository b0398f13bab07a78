/*
 * Plays matches between two devices and checks that both show the same match, through matchmaking,
 * room codes, purchases, bosses, delay and surrender. Each test body runs on the host and on the
 * guest, and branches on isHost where their parts differ. WaitForOther lines the two up and swaps
 * a string between them, while ExpectEqualMatches and PlayAndCompare check that the boards agree.
 * Sides are relative: true is the device's own side, so !isHost names the guest's side on both
 * devices, and isHost the host's.
 */
#include "engine/scene/Scene.h"
#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/record/UserData.h"
#include "services/realtime/RoomClient.h"
#include "tests/multiplayer/Device.h"
#include "tests/multiplayer/MatchState.h"
#include "tests/support/MatchDriver.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>
#include <numeric>
#include <sstream>

using namespace NbPlayTests;
using namespace TDCore;

namespace {

int TowersOfSide(bool isPlayer) { return static_cast<int>(TowerManager::GetActiveTowerList(isPlayer).size()); }

} // namespace

TEST(TwoPlayers, MeetByTrophiesAndFinishMatch) {
    Device::PlayBoth({.conditions = {.delay = 0.02}}, [](Device& device) {
        GameDriver& game = device.game;
        // The host searches half a second before the guest, which makes it the one that opens the
        // room. The check of IsPlayerHost below relies on this order.
        game.Wait(device.isHost ? 1 : 1.5);
        game.Tap("Battle/Start");
        game.WaitUntil([] { return FindText("Opponent Found") != nullptr; });
        EXPECT_NE(FindText(device.isHost ? "Gustav" : "Hanna"), nullptr);
        device.WaitForBoards();
        ASSERT_EQ(GameController::match.type, MatchType::Multiplayer);
        ASSERT_EQ(GameController::IsPlayerHost(), device.isHost);

        if (!device.isHost) device.PlayByItself(); // the host does nothing
        device.PlayAndCompare(600);
        EXPECT_EQ(GameControl::Instance()->result, device.isHost ? MatchResult::Lose : MatchResult::Win);
        // The host ends without trophies and the guest with some, so the two sides of the
        // comparison are equal on both devices.
        EXPECT_EQ(UserData::Instance()->TotalTrophies() > 0, !device.isHost);

        game.Wait(8);
        game.Tap("Continue");
        game.WaitUntil([] { return engine::SceneManager::ActiveName() == "StandardMenu"; });
        EXPECT_FALSE(RemoteCalls::IsOnline());
    });
}

TEST(TwoPlayers, MeetByRoomCode) {
    Device::PlayBoth({}, [](Device& device) {
        GameDriver& game = device.game;
        const auto tap = [&](const char* text) {
            ClickButtonWithText(game, text);
            game.Wait(1);
        };
        MatchStart::StartCoopGame();
        game.Wait(1);
        tap("Custom Match");
        if (device.isHost) tap("Create Room");
        // The host hands over the code it reads from its screen, and the guest receives it as the
        // return value. On the host, `code` holds what the guest passed, so only the guest may use
        // it below.
        std::string code = device.WaitForOther(device.isHost ? game.TextOf("RoomCode") : "");
        if (!device.isHost) {
            const auto type = [&](const std::string& text) {
                game.Tap("CodeInput");
                game.Type(text);
                tap("Join Room");
            };
            // The wrong code must differ from the real one, so the second choice is typed if the
            // room happens to be called AAAA.
            type(code == "AAAA" ? "BBBB" : "AAAA");
            EXPECT_NE(FindText("Room code not found"), nullptr);
            tap("Okay");
            // The real code is typed with a small first letter and a space in front, so joining
            // has to ignore both.
            code[0] = static_cast<char>(std::tolower(code[0]));
            type(" " + code);
        }
        device.WaitForBoards();
        EXPECT_TRUE(GameControl::IsCoopMode() && GameController::IsInCustomMatch());
        device.PlayByItself();
        device.PlayAndCompare(60);
        // Indices start at 0, so 2 means that the third wave has been reached.
        EXPECT_GE(SpawnManager::GetCurrentWaveIndex(), 2);

        // The wave is noted before the host gives up, so the guest can tell whether the match
        // moves on afterwards. The host returns at once, and only the guest gets to the wait.
        const int wave = SpawnManager::GetCurrentWaveIndex();
        if (device.isHost) return GameControl::Surrender();
        game.WaitUntil([&] { return SpawnManager::GetCurrentWaveIndex() > wave || GameControl::IsGameOver(); }, 60,
                       "the match to go on without the partner");
    });
}

TEST(TwoPlayers, GuestDragsAndBuysOverRealServer) {
    Device::PlayBoth({.overServer = true}, [](Device& device) {
        device.StartMatch();
        const bool guestsSide = !device.isHost;
        // The host places two equal towers on the guest's side. The guest then merges them and
        // buys another, so the count goes from 2 to 1 and back to 2.
        if (device.isHost)
            for (const int node : {0, 1}) MatchDriver::Build(0, node, 0, guestsSide);
        device.game.Wait(3); // until the two sides have been introduced
        if (!device.isHost) {
            const auto place = [&](int node) {
                return device.game.WorldToScreen(TowerManager::GetNodePosition(true, node));
            };
            device.game.Drag(place(0), place(1));
            device.game.Tap("BuildKey");
        }
        // Two towers stand there from the beginning, so the count alone could be true too early.
        // The first tower is free, and a price above 0 shows that the purchase has arrived as
        // well.
        device.game.WaitUntil(
            [&] { return TowerManager::GetTowerPrice(guestsSide) > 0 && TowersOfSide(guestsSide) == 2; });
        device.ExpectEqualMatches();
        // The merge ended on node 1, and its tower has risen from level 0 to level 1.
        EXPECT_EQ(MatchDriver::TowerOn(1, guestsSide).level, 1);
        EXPECT_EQ(TowersOfSide(!guestsSide), 0);
        device.game.WaitUntil(&GameControl::HasGameStarted, 15, "the first wave, by the server's clock");
    });
}

TEST(TwoPlayers, GuestSeesFlowersProgress) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch();
        if (device.isHost) MatchDriver::Build(TowerIDs::Flower82, 0).remainingAmmo = 17;
        device.game.Wait(1);
        // The host looks at its own side and the guest at the opposite one, so both read the tower
        // that the host built.
        EXPECT_EQ(MatchDriver::TowerOn(0, device.isHost).remainingAmmo, 17);
        device.WaitForOther();
    });
}

TEST(TwoPlayers, GuestCannotOverspend) {
    Device::PlayBoth({.conditions = {.delay = 0.4}}, [](Device& device) {
        device.StartMatch();
        // False is the side opposite the host, so the guest gets the 100 hammers.
        if (device.isHost) RscManager::GainRsc(100, false);
        device.ExpectEqualMatches();
        if (!device.isHost) {
            // The upgrade takes 10 of the 100 hammers, which leaves the 90 that the loop uses as
            // its upper limit. The four towers then cost 0 + 10 + 20 + 30 = 60, and 30 hammers
            // remain at the end.
            EXPECT_TRUE(TowerUpgrades::Buy(true, 0));
            int bought = 0;
            // The guest tries to buy in each of 75 frames, while the host's answers are still
            // delayed. An older amount from the host must neither raise the hammers again nor pay
            // for a fifth tower.
            for (int frame = 0; frame < 75; ++frame, device.game.PlayFrames()) {
                bought += TowerManager::BuyTower(true) == TowerManager::Purchase::Bought;
                ASSERT_LE(RscManager::GetRscAmount(true), 90)
                    << "spent hammers shouldn't come back, not even for a moment";
            }
            EXPECT_EQ(bought, 4); // for 0, 10, 20 and 30 hammers
        }
        device.ExpectEqualMatches();
        EXPECT_EQ(TowersOfSide(!device.isHost), 4);
        EXPECT_EQ(RscManager::GetRscAmount(!device.isHost), 30);
    });
}

/// KORVANE_FIRST_DECK chooses ten of the hundred cards: 0 to 9 plays them in versus, 10 to 19 in co-op.
TEST(TwoPlayers, AgreeWithAnyCards) {
    const int first = RepeatCount("KORVANE_FIRST_DECK", 5);
    Device::PlayBoth({.conditions = {.delay = 0.12, .jitter = 0.04}}, [&](Device& device) {
        std::vector<int> cards(MatchSide::deckSize);
        // Each device takes a run of consecutive cards, and the guest starts five after the host.
        // With the default of 5 the host starts at card 50 and the guest at 55. The remainder
        // makes 10 to 19 go through the same hundred cards again, as 10 * 10 % 100 is 0.
        std::iota(cards.begin(), cards.end(), (10 * first + (device.isHost ? 0 : 5)) % 100);
        device.StartMatch(first < 10 ? MatchType::Multiplayer : MatchType::MultiplayerCoop, cards);
        // With this much life, creeps that get through don't end the match before the comparison
        // is over.
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        // Only the host hands out hammers, for both sides. If the guest did so too, the amounts
        // would no longer come from one device.
        if (device.isHost)
            for (const bool isPlayer : {true, false}) RscManager::GainRsc(20'000, isPlayer);
        device.PlayByItself();
        const double seconds = RepeatCount("KORVANE_SECONDS", 45), start = engine::Time::Real();
        // Counting starts here, so that the messages for starting the match don't raise the
        // average. The time in `start` is taken just before for the same reason.
        device.bytesSent = 0;
        device.PlayAndCompare(seconds);
        EXPECT_GT(TowerManager::GetSide(!device.isHost).towerMergeCount.size(), 0u);
        const double perSecond = static_cast<double>(device.bytesSent) / (engine::Time::Real() - start);
        EXPECT_LT(perSecond, 5000);
        if (device.isHost) fmt::print("The master sent {:.0f} bytes a second\n", perSecond);

        if (device.isHost) device.PutInBackground(1); // the other device must be able to take over as master
        device.PlayAndCompare(5);
    });
}

TEST(TwoPlayers, StartCoopWaveTogether) {
    Device::PlayBoth({.conditions = {.delay = 0.2}}, [](Device& device) {
        device.StartMatch(MatchType::MultiplayerCoop);
        SpawnManager& manager = *SpawnManager::Instance();
        device.game.WaitUntil(&GameControl::HasGameStarted, 15);
        if (device.isHost) {
            // The creeps are destroyed again at every check, because more of them can appear until
            // the first wave counts as cleared on both boards.
            device.game.WaitUntil(
                [&] { return manager.DestroyAllCreeps(), manager.waveList[0].CheckClearOnBothBoards(); }, 20);
            device.game.PlayFrames(2);
            CreepSummoner::SummonConjurerCreep(2, true, 1);
        }
        device.game.WaitUntil([&] { return manager.currentWaveIdx == 1; }, 60, "the second wave");
        // Each device notes when it saw the second wave and sends that time to the other. The
        // tolerance of 0.3 is more than one delay of 0.2 but less than two, so a start that waits
        // for a message there and back would fail.
        const double began = device.Now();
        EXPECT_NEAR(std::stod(device.WaitForOther(std::to_string(began))), began, 0.3);
    });
}

TEST(TwoPlayers, FullMatchStaysBelow15KilobytesPerSecond) {
    Device::PlayBoth({.conditions = {.delay = 0.2}}, [](Device& device) {
        device.StartMatch();
        device.game.WaitUntil(&GameControl::HasGameStarted);
        // Only the host runs the loop. It adds one creep to each side per pass, 60 in all, with
        // two frames between them so that they don't walk in one spot. Their huge health keeps
        // them alive while the bytes are counted.
        for (int i = 0; i < 60 && device.isHost; ++i, device.game.PlayFrames(2)) {
            for (const bool isPlayer : {true, false}) {
                const auto& deck = GameController::match.Side(isPlayer).deck;
                if (i < 15) // each card three times, since some send more than others
                    MatchDriver::Build(deck[i % 5].id, i, 4, isPlayer);
                SpawnManager::Instance()->factory.Spawn(*Creep_DB::GetPrefab(0), {.hp = 1e7}, 0,
                                                        *Path::OfSide(isPlayer));
            }
        }
        // The guest has skipped the loop and waits here until the host has filled the boards. Both
        // then start counting from zero at the same point.
        device.WaitForOther();
        device.bytesSent = 0;
        // Two passes of one second each make the measured time two seconds, which is why the bytes
        // are halved below.
        for (int node = 0; node < 2; ++node, device.game.Wait(1)) // one action per second
            if (device.isHost) TowerManager::ReplaceTower(MatchDriver::TowerOn(node), MatchDriver::TowerOn(5).prefabID);
        EXPECT_LT(device.bytesSent / 2, 15'000u);
        if (device.isHost) fmt::print("{} bytes a second\n", device.bytesSent / 2);
        device.ExpectEqualMatches();
    });
}

TEST(TwoPlayers, AgreeOnEveryBoss) {
    Device::PlayBoth({.conditions = {.delay = 0.12, .jitter = 0.04}}, [](Device& device) {
        device.StartMatch();
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        SpawnManager& manager = *SpawnManager::Instance();
        manager.bosses.bossTimerList = {1000};
        device.game.WaitUntil(&GameControl::HasGameStarted);
        bool wasCursed = false;
        const auto& bosses = manager.bosses.picker.bossPrefabs;
        // Bosses come in pairs to shorten the test. With five of them the pairs start at 0, 2 and
        // 4, and std::min lets the last pair hold a single boss.
        for (std::size_t first = 0; first < bosses.size(); first += 2) {
            for (std::size_t i = first; i < std::min(first + 2, bosses.size()) && device.isHost; ++i) {
                for (const bool isPlayer : {true, false}) {
                    // Fills the board until no tower can be built any more. This is repeated for
                    // each boss, so that towers lost to earlier ones are replaced.
                    while (TowerManager::BuildRandomTowerOnRandomNode(1, isPlayer)) {
                    }
                    manager.factory.Spawn(*bosses[i].prefab.Get(), {.hp = 1e6, .speed = 0.4f}, 0,
                                          *Path::OfSide(isPlayer));
                }
            }
            // Looks six times, two seconds apart, so differences that last only for part of a
            // boss's attack can be caught too.
            for (int look = 0; look < 6; ++look) {
                device.game.Wait(2);
                device.ExpectEqualMatches();
                wasCursed |= MatchState::Describe().find("cursed") != std::string::npos;
            }
            // Both devices clear their boards, so the next pair doesn't mix with survivors of this
            // one.
            manager.DestroyAllCreeps();
        }
        // Without this check the test could pass although no tower was ever cursed, and would then
        // say nothing about curses.
        EXPECT_TRUE(wasCursed);
    });
}

TEST(TwoPlayers, GuestsCreepsFollowMastersClosely) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch();
        device.game.WaitUntil([] { return !ActiveUnits::GetActiveUnitList().empty(); }, 20);
        // Both devices take the front of their own list, which must be the same creep. The
        // reference is kept, so the loop goes on following that creep when others join.
        const engine::Ref<Unit> creep = ActiveUnits::GetActiveUnitList().front();
        device.game.Wait(0.5);
        device.WaitForOther();
        for (int frame = 0; frame < 200; ++frame) { // around the first corner
            const glm::vec3 before = creep->GetPos();
            const std::string others = device.WaitForOther(fmt::format("{} {}", before.x, before.z));
            // Only x and z are sent. Starting from `before` gives both points the same height, so
            // the distance measures the ground alone.
            glm::vec3 other = before;
            std::istringstream(others) >> other.x >> other.z;
            ASSERT_LT(glm::distance(before, other), 0.25f) << frame;
            // The creep may move only a little during one exchange. A larger step would mean that
            // it was moved to the master's position with a visible jump.
            ASSERT_LT(glm::distance(before, creep->GetPos()), 0.1f) << frame;
        }
    });
}
