#include "engine/platform/Folders.h"
#include "engine/scene/Scene.h"
#include "game/analytics/PlayerStat.h"
#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/effects/LeylineController.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/multiplayer/Matchmaking.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/multiplayer/match/PingManager.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/opponents/recordings/CassetteRecorder.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "services/realtime/RoomClient.h"
#include "tests/multiplayer/Device.h"
#include "tests/support/MatchDriver.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/RepeatCount.h"
#include "tests/support/RunningServer.h"

#include <gtest/gtest.h>

using namespace NbPlayTests;
using namespace TDCore;

namespace {

void WaitForText(GameDriver& game, const char* text, double seconds = 10) {
    game.WaitUntil([&] { return FindText(text) != nullptr; }, seconds, text);
}

/// Starts a match with many lives and short boss rounds, in which both devices play by themselves.
void StartLongMatch(Device& device, MatchType type = MatchType::Multiplayer) {
    device.StartMatch(type);
    GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
    SpawnManager::Instance()->bosses.bossTimerList = {12};
    // In such short rounds, the waves of the table would come without pauses.
    SpawnManager::Instance()->tables.pvpWaveData.clear();
    if (device.isHost)
        for (const bool isPlayer : {true, false}) RscManager::GainRsc(2000, isPlayer);
    device.ExpectEqualMatches();
    device.PlayByItself();
}

/// Starts a duel for trophies with a player who has 600 before it.
void StartRankedDuel(Device& device) {
    UserData::Instance()->SetTotalTrophyAmount(600);
    device.game.LoadScene("StandardMenu");
    device.game.Wait(device.isHost ? 1 : 1.5);
    device.game.Tap("Battle/Start");
    device.WaitForBoards();
}

void Reconnect(Device& device) {
    device.SetOffline(false);
    device.game.Wait(0.5);
    device.game.PressKey(engine::Key::Escape); // only the popup's buttons close it
    ClickButtonWithText(device.game, "Reconnect");
    device.game.WaitUntil(
        [] { return GameControl::Instance()->inGameNetworkState == InGameNetworkState::ConnectedAndReady; });
    device.game.Wait(0.5);
    ClickButtonWithText(device.game, "Okay");
}

/// Waits until the server has said who has lost the duel.
void WaitForLoser(GameDriver& game) {
    game.WaitUntil([] { return NbPrefs::GetString("UnsettledDuels").empty(); }, 10, "the loser");
}

void ReturnAndLose(Device& device) {
    device.SetOffline(false);
    device.game.Wait(0.5);
    ClickButtonWithText(device.game, "Reconnect");
    device.game.WaitUntil(&GameControl::IsGameOver, 1);
    EXPECT_EQ(GameControl::Instance()->result, MatchResult::Lose);
}

bool IsSummoned(Unit* creep) { return creep->GetCreep()->isSummoned; }

struct Moment {
    const char* name;
    bool (*hasCome)();
    friend void PrintTo(const Moment& moment, std::ostream* out) { *out << moment.name; }
};
const BossRounds& Bosses() { return SpawnManager::Instance()->bosses; }
const Moment moments[] = {
    {"Intro", [] { return true; }},
    {"Waves", [] { return SpawnManager::GetCurrentWaveIndex() >= 0; }},
    {"EndOfCountdown", [] { return Bosses().timeToNextBoss < 2; }},
    {"Merge", [] { return Bosses().merge.IsRunning(); }},
    {"Boss", &SpawnManager::IsBossWave},
};

class HostOutage : public testing::TestWithParam<Moment> {};

} // namespace

TEST_P(HostOutage, GuestPlaysOnAndHostReturns) {
    Device::PlayBoth({.conditions = {.delay = 0.08}}, [](Device& device) {
        GameDriver& game = device.game;
        StartLongMatch(device);
        game.WaitUntil(GetParam().hasCome, 60, GetParam().name);
        if (device.isHost) {
            device.SetOffline(true);
            GameControl::LostLife(1000, false); // doesn't count, because the guest never learns of it
            WaitForText(game, "connection with the Server");
        } else {
            WaitForText(game, "Hanna has been disconnected");
            EXPECT_TRUE(RemoteCalls::IsMaster());
            game.WaitUntil([] { return Bosses().bossRound == 1 && Bosses().bossRoundWave >= 0; }, 120,
                           "the next round");
            // An upgrade that the other player bought offline appears here only once it can be paid.
            RscManager::GainRsc(2000, false);
        }
        device.WaitForOther();
        if (device.isHost) Reconnect(device);
        else WaitForText(game, "Hanna has reconnected");
        device.ExpectEqualMatches();
        EXPECT_EQ(FindText("Offline"), nullptr);

        // The returned host has everything that it needs to become the master again.
        game.Wait(7);
        if (!device.isHost) return;
        game.WaitUntil(&RemoteCalls::IsMaster);
        game.WaitUntil([] { return Bosses().bossRound == 2; }, 120, "a further round");
    });
}
INSTANTIATE_TEST_SUITE_P(, HostOutage, testing::ValuesIn(moments));

/// The parameters say when both devices go offline, and whether the host is the first to return.
class OutageOfBoth : public testing::TestWithParam<std::tuple<Moment, bool>> {};

TEST_P(OutageOfBoth, FirstToReturnBecomesMaster) {
    Device::PlayBoth({.conditions = {.delay = 0.08}}, [](Device& device) {
        const auto& [moment, isHostFirst] = GetParam();
        const bool isFirst = device.isHost == isHostFirst;
        StartLongMatch(device);
        device.game.WaitUntil(moment.hasCome, 60, moment.name);
        device.SetOffline(true);
        WaitForText(device.game, "connection with the Server");
        device.game.Wait(15);
        if (isFirst) {
            Reconnect(device);
            // An upgrade that the other player bought offline appears here only once it can be paid.
            RscManager::GainRsc(2000, false);
        }
        device.WaitForOther();
        if (!isFirst) Reconnect(device);
        device.ExpectEqualMatches();
        EXPECT_EQ(RemoteCalls::IsMaster(), isFirst);

        device.game.WaitUntil([] { return Bosses().bossRound >= 1 && Bosses().bossRoundWave >= 0; }, 120,
                              "the next round");
        device.ExpectEqualMatches();
        EXPECT_FALSE(GameControl::IsGameOver());
    });
}
INSTANTIATE_TEST_SUITE_P(, OutageOfBoth, testing::Combine(testing::ValuesIn(moments), testing::Bool()));

TEST(Interruptions, CoopContinuesAfterOutageOfBoth) {
    Device::PlayBoth({.conditions = {.delay = 0.08}}, [](Device& device) {
        StartLongMatch(device, MatchType::MultiplayerCoop);
        for (const bool isHostFirst : {true, true, false, true}) {
            device.SetOffline(true);
            WaitForText(device.game, "connection with the Server");
            if (device.isHost == isHostFirst) Reconnect(device);
            device.WaitForOther();
            if (device.isHost != isHostFirst) Reconnect(device);
            device.game.Wait(1); // until the guest's offline purchases are settled
            device.ExpectEqualMatches();
            const int wave = SpawnManager::GetCurrentWaveIndex();
            device.game.WaitUntil([&] { return SpawnManager::GetCurrentWaveIndex() > wave; }, 120, "the next wave");
            device.game.Wait(3);
        }
    });
}

TEST(Interruptions, CoopEntryReturnsIfPartnerLeavesAtOnce) {
    Device::PlayBoth({.hostMayDie = true}, [](Device& device) {
        PlayerPrefsHandler::LastCoopModeTicks.Set(std::to_string(NbGameManager::GetUtcNowTicks())); // no refill now
        device.StartMatch(MatchType::MultiplayerCoop);
        EXPECT_FALSE(CoopEntries::IsFull());
        if (device.isHost) device.Die();
        device.PlayByItself(); // can't help, because the other board has no towers
        device.game.WaitUntil(&GameControl::IsGameOver, 60, "the end of the first wave");
        EXPECT_TRUE(CoopEntries::IsFull());
    });
}

TEST(Interruptions, GuestKeepsUpgradeBoughtOffline) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch(MatchType::MultiplayerCoop);
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        if (device.isHost) RscManager::GainRsc(200, false);
        device.ExpectEqualMatches();
        if (!device.isHost) {
            device.SetOffline(true);
            device.game.Wait(5.5);
            EXPECT_TRUE(TowerUpgrades::Buy(true, 3));
            TowerManager::BuyTower(true);
            device.game.Wait(30);
            Reconnect(device);
        }
        device.ExpectEqualMatches();
        EXPECT_EQ(TowerUpgrades::LevelOfSlot(!device.isHost, 3), 1);
        EXPECT_GE(SpawnManager::GetCurrentWaveIndex(), 1);
    });
}

TEST(Interruptions, ReturningPlayerGetsWholeBoardState) {
    Device::PlayBoth({.conditions = {.delay = 0.05}, .hostMayDie = true}, [](Device& device) {
        using namespace TowerIDs;
        GameDriver& game = device.game;
        device.StartMatch();
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        SpawnManager& manager = *SpawnManager::Instance();
        manager.bosses.bossTimerList = {30};
        const bool guests = !device.isHost;
        const auto on = [&](int node) -> UnitTower& { return MatchDriver::TowerOn(node, guests); };
        const auto stacks = [&] { return on(14).effects.CountEffect(ItemConstants::SNOWBALL_EFFECT_ID); };
        const auto summoned = [] { return std::ranges::count_if(ActiveUnits::GetActiveUnitList(), &IsSummoned); };

        if (device.isHost) {
            WaitForText(game, "Gustav has been disconnected");
            const int cards[] = {Tesla91, Freeze1, Freeze1, Freeze1, Jolt92, Flame0, Leyline85, PeerPressure74};
            for (int node = 0; node < std::ssize(cards); ++node) MatchDriver::Build(cards[node], node, 0, guests);
            MatchDriver::Build(Flame0, 10, 0, guests);
            MatchDriver::Build(Snowball94, 14, 6, guests);
            TowerManager::MergeTower(on(4), on(3));
            TowerManager::MergeTower(on(2), on(1));
            UnitCreep::OnUnitSpawn.Subscribe(&manager, [](UnitCreep& creep) { creep.hp *= creep.isBoss ? 1000 : 1; });
            game.WaitUntil(&SpawnManager::IsBossWave, 90);
            CreepSummoner::SummonConjurerCreep(Tower_DB::GetByPlayerInfoStaticID(Conjurer58)->MetastasissCreepForPvp,
                                               true, 1);
            on(3).effects.ApplyEffect(Effect_DB::GetPrefab("CatapultTowerStun"), {.duration = 6});
        } else {
            device.SetOffline(true);
            WaitForText(game, "connection with the Server");
        }
        device.WaitForOther();
        if (!device.isHost) Reconnect(device);
        device.ExpectEqualMatches();
        if (device.isHost) device.Die();

        const int hammers = RscManager::GetRscAmount(true);
        for (int i = 0; i < 2; ++i) TowerManager::BuyTower(true); // the first one is free
        EXPECT_LT(RscManager::GetRscAmount(true), hammers);
        game.WaitUntil(&RemoteCalls::IsMaster);
        EXPECT_GE(RscManager::GetRscAmount(true), hammers) << "the lost master never built the towers";
        EXPECT_GT(on(0).scripts.sign.count, 0) << "the tesla's charge";
        EXPECT_TRUE(on(3).effects.IsEffectActive(ItemConstants::JOLT_EFFECT_IDS[0]));
        EXPECT_GT(stacks(), 1);
        EXPECT_EQ(on(7).scripts.sign.badge, TowerSign::Badge::Follower);
        EXPECT_EQ(LeylineController::Instance()->GetLocations(guests).size(), 3u);
        const int stun = Effect_DB::GetPrefab("CatapultTowerStun")->prefabID;
        EXPECT_TRUE(on(3).effects.IsEffectActive(stun));
        game.WaitUntil([&] { return !on(3).effects.IsEffectActive(stun); }, 6, "the end of the stun");
        EXPECT_EQ(summoned(), 0);
        // Some bosses release creeps when they die, and their wave lasts until those are gone, too.
        for (int generation = 0; generation < 5; ++generation)
            for (Unit* creep : std::vector(ActiveUnits::GetActiveUnitList())) creep->Destroyed(false);
        game.WaitUntil([&] { return summoned() == 1; }, 20, "the creep that had to wait for the boss's end");
    });
}

TEST(Interruptions, ReturnDuringMergeShowsTheMerge) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch();
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        SpawnManager::Instance()->bosses.bossTimerList = {12};
        if (device.isHost) device.game.WaitUntil([] { return Bosses().merge.IsRunning(); }, 30);
        else device.SetOffline(true);
        device.WaitForOther();
        if (device.isHost) {
            engine::Time::SetScale(0);
            // A creep that comes too late for the merge should walk on, on both devices.
            SpawnManager::Instance()->factory.Spawn(*Creep_DB::GetPrefab(UnitCreep::baseCreepID), {},
                                                    SpawnManager::GetCurrentWaveIndex(), *Path::OfSide(true));
        } else {
            Reconnect(device);
        }
        device.ExpectEqualMatches();
        EXPECT_GT(Bosses().merge.HPForBoss(true), 0);
        EXPECT_EQ(ActiveUnits::GetActiveUnitList().size(), 1u);
    });
}

TEST(Interruptions, NewMasterLetsWaitingBossComeOnce) {
    Device::PlayBoth({.conditions = {.delay = 0.08}}, [](Device& device) {
        StartLongMatch(device);
        SpawnManager& manager = *SpawnManager::Instance();
        for (Wave& wave : manager.waveList) // each wave keeps spawning until the next is due
            for (SubWave& subWave : wave.subWaveList) subWave.spawnCount = 40;
        if (device.isHost) device.game.WaitUntil([&] { return manager.clock.IsWaveWaiting(); }, 60, "the boss's call");
        else device.SetOffline(true);
        device.WaitForOther();
        if (!device.isHost) Reconnect(device);
        device.ExpectEqualMatches();
        EXPECT_TRUE(manager.clock.IsWaveWaiting());

        const int wave = manager.currentWaveIdx;
        if (device.isHost) device.PutInBackground(0);
        device.game.WaitUntil(&SpawnManager::IsBossWave, 6, "the boss");
        device.game.Wait(4);
        device.ExpectEqualMatches();
        EXPECT_EQ(manager.currentWaveIdx, wave + 1);
    });
}

TEST(Interruptions, RoundPlayedAloneCanBeRepeated) {
    Device::PlayBoth({}, [](Device& device) {
        const auto goOffline = [&] {
            device.SetOffline(true);
            WaitForText(device.game, "connection with the Server");
        };
        StartLongMatch(device);
        goOffline();
        device.WaitForOther();
        if (!device.isHost) {
            Reconnect(device);
            device.game.WaitUntil([] { return Bosses().bossRound == 1; }, 60, "the next round");
            device.game.Wait(8);
            goOffline();
        }
        device.WaitForOther();
        if (device.isHost) Reconnect(device); // its match, which is a round behind, now counts
        device.WaitForOther();
        if (!device.isHost) Reconnect(device);
        device.WaitForOther();
        if (device.isHost) device.PutInBackground(0); // makes the other device the master
        device.game.WaitUntil([] { return Bosses().bossRound == 3; }, 120, "the next rounds");
        device.WaitForOther();
    });
}

class RepeatedOutages : public testing::TestWithParam<MatchType> {};

TEST_P(RepeatedOutages, ReturnedPlayerCanBecomeMaster) {
    Device::PlayBoth({.conditions = {.delay = 0.08}}, [](Device& device) {
        StartLongMatch(device, GetParam());
        std::mt19937 random(RepeatCount("KORVANE_SEED", 1));
        const auto seconds = [&](unsigned most) { return static_cast<double>(random() % (10 * most)) / 10; };
        for (int left = RepeatCount("KORVANE_RETURNS", 3); left > 0 && !HasFailure(); --left) {
            GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
            const double before = seconds(15), away = seconds(10), untilMaster = seconds(2);
            const bool staysMaster = RemoteCalls::IsMaster();
            device.game.Wait(before);
            if (!staysMaster) {
                device.SetOffline(true);
                WaitForText(device.game, "connection with the Server");
                device.game.Wait(away);
                Reconnect(device);
            }
            device.WaitForOther();
            device.game.Wait(untilMaster);
            if (staysMaster) device.PutInBackground(0);
            device.ExpectEqualMatches();

            const int wave = SpawnManager::GetCurrentWaveIndex();
            const auto hasGoneOn = [&] {
                const auto& creeps = ActiveUnits::GetActiveUnitList();
                const int most = SpawnManager::IsBossWave() ? 2 * Bosses().picker.GetBossCount() : 0;
                if (std::ranges::count(creeps, true, &Unit::isBoss) > most) throw std::runtime_error("Too many bosses");
                return SpawnManager::GetCurrentWaveIndex() > wave;
            };
            device.game.WaitUntil(hasGoneOn, 120, "the next wave");
            device.WaitForOther();
        }
    });
}
INSTANTIATE_TEST_SUITE_P(, RepeatedOutages, testing::Values(MatchType::Multiplayer, MatchType::MultiplayerCoop),
                         [](const auto& mode) { return mode.index == 0 ? "Versus" : "Coop"; });

TEST(Interruptions, GuestWinsWhenHostsProcessDies) {
    Device::PlayBoth({.hostMayDie = true}, [](Device& device) {
        device.StartMatch();
        if (!device.isHost) device.PlayByItself();
        device.game.Wait(12);
        device.WaitForOther();
        if (device.isHost) device.Die();
        WaitForText(device.game, "Hanna has been disconnected", 0.2);
        device.game.Wait(5);
        EXPECT_NE(FindText("Offline"), nullptr) << "players who missed the ticker should see it, too";
        GameControl::LostLife(3, true);
        device.game.WaitUntil(&GameControl::IsGameOver, 120);
        EXPECT_TRUE(GameControl::HasPlayerWon());
    });
}

TEST(Interruptions, OpponentsPingStaysWhileReconnecting) {
    Device::PlayBoth({}, [](Device& device) {
        PingManager::Pings last;
        std::string report;
        device.StartMatch();
        PingManager::onPings.Subscribe(GameControl::Instance().Get(), [&](const auto& pings) { last = pings; });
        PlayerStat::onSendPlayerStat.Subscribe(GameControl::Instance().Get(), [&](const PlayerStat& stat, const auto&) {
            if (stat.counter == "game_completion") report = stat.type2;
        });
        device.game.Wait(11);
        EXPECT_LT(last.AIPing, PingManager::stale);
        device.WaitForOther();
        if (!device.isHost) {
            GameControl::EndGame(MatchResult::Draw);
            EXPECT_TRUE(report.starts_with("_P_2")) << "a match between friends: " << report;
            return;
        }
        const int before = last.AIPing;
        services::realtime::RoomClient::Instance().LeaveRoom();
        GameControl::Instance()->inGameNetworkState = InGameNetworkState::Reconnecting;
        device.game.Wait(6);
        EXPECT_EQ(last.PlayerPing, PingManager::disconnected);
        EXPECT_EQ(last.AIPing, before);
    });
}

TEST(Interruptions, BotReplacesOpponentLostBeforeStart) {
    Device::PlayBoth({}, [](Device& device) {
        UserData::Instance()->IncrementTrophyCount(50);
        device.game.Wait(device.isHost ? 0 : 0.5);
        MatchStart::StartFindingOpponent(MatchType::Multiplayer);
        Matchmaking::RequestRandomMatch(MatchType::Multiplayer, 10);
        WaitForText(device.game, "Opponent Found");
        if (!device.isHost) device.Die();
        WaitForText(device.game, "wasn't able to join", 3);
        EXPECT_EQ(UserData::Instance()->TotalTrophies(), 50);
        device.game.WaitUntil(&GameControl::IsReady, 15, "a duel with a bot");
        EXPECT_EQ(GameController::match.type, MatchType::New);
        EXPECT_FALSE(RemoteCalls::IsOnline());
    });
}

TEST(Interruptions, AbsentWinnerLearnsTheResult) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch();
        if (device.isHost) {
            WaitForText(device.game, "Gustav has been disconnected");
            GameControl::Surrender();
            device.game.WaitUntil(&GameControl::IsGameOver);
            device.game.LoadScene("StandardMenu"); // leaves the room
        } else {
            device.SetOffline(true);
            WaitForText(device.game, "connection with the Server");
        }
        device.WaitForOther();
        if (device.isHost) return;
        device.SetOffline(false);
        device.game.Wait(0.5);
        ClickButtonWithText(device.game, "Reconnect");
        device.game.WaitUntil(&GameControl::IsGameOver);
        EXPECT_TRUE(GameControl::HasPlayerWon());
    });
}

TEST(Interruptions, OnlyOneLosesIfBothSurrender) {
    Device::PlayBoth({.conditions = {.delay = 0.1}}, [](Device& device) {
        device.StartMatch();
        GameControl::Surrender();
        device.game.WaitUntil(&GameControl::IsGameOver);
        const std::string result = GameControl::HasPlayerWon() ? "won" : "lost";
        EXPECT_NE(device.WaitForOther(result), result);
    });
}

TEST(Interruptions, OnlyOneLosesIfBothLeaveOffline) {
    RunningServer server;
    setenv("KORVANE_SERVER", server.address.c_str(), 1);
    Device::PlayBoth({}, [](Device& device) {
        StartRankedDuel(device);
        device.SetOffline(true);
        WaitForText(device.game, "connection with the Server");
        device.game.Wait(1.6); // "Leave" ignores earlier taps
        ClickButtonWithText(device.game, "Leave");
        device.game.WaitUntil(&GameControl::IsGameOver);
        const UserData& player = *UserData::Instance();
        EXPECT_EQ(player.LossCount(), 1) << "the defeat must count without the server's answer";
        EXPECT_LT(player.TotalTrophies(), 600);
        device.game.LoadScene("StandardMenu");
        WaitForLoser(device.game);
        const bool hasWon = player.WinCount() == 1;
        EXPECT_EQ(player.WinStreak(), hasWon ? 1 : 0);
        EXPECT_EQ(player.TotalTrophies(), 600 + Settlement::Last().trophyChange) << "the stake must come back once";
        const std::string result = hasWon ? "won" : "lost";
        EXPECT_NE(device.WaitForOther(result), result);
    });
}

TEST(Interruptions, ClosedGameWinsIfOpponentGivesUp) {
    RunningServer server;
    setenv("KORVANE_SERVER", server.address.c_str(), 1);
    const auto folder = std::filesystem::temp_directory_path() / ("korvane-closed-" + std::to_string(getpid()));
    Device::PlayBoth({.hostMayDie = true, .hostsData = folder}, [](Device& device) {
        StartRankedDuel(device);
        if (device.isHost) device.game.LoadScene("StandardMenu"); // as if the game had crashed and was reopened
        device.game.Wait(10);
        if (device.isHost) device.Die();
        GameControl::Surrender();
        WaitForLoser(device.game);
    });
    setenv("KORVANE_SERVER", server.address.c_str(), 1);
    {
        GameDriver game({.dataFolder = folder});
        game.StartGame();
        WaitForText(game, "Victory! Gustav has surrendered.");
        EXPECT_EQ(UserData::Instance()->WinCount(), 1);
        EXPECT_EQ(UserData::Instance()->TotalTrophies(), 600 + Settlement::Last().trophyChange);
    }
    std::filesystem::remove_all(folder);
    unsetenv("KORVANE_SERVER");
}

TEST(Interruptions, ReturnedPlayerNeedsNoHiddenMaster) {
    Device::PlayBoth({}, [](Device& device) {
        StartLongMatch(device);
        if (!device.isHost) device.SetOffline(true);
        WaitForText(device.game, device.isHost ? "Gustav has been disconnected" : "connection with the Server");
        device.WaitForOther();
        if (device.isHost) return device.PutInBackground(30);
        device.SetOffline(false);
        device.game.Wait(0.5);
        ClickButtonWithText(device.game, "Reconnect");
        device.game.WaitUntil(&RemoteCalls::IsMaster);
    });
}

TEST(Interruptions, ReturnToMissingRoomLosesMatch) {
    Device::PlayBoth({.hostMayDie = true}, [](Device& device) {
        device.StartMatch();
        if (!device.isHost) device.SetOffline(true);
        device.WaitForOther();
        if (device.isHost) device.Die();
        WaitForText(device.game, "connection with the Server");
        device.game.Wait(services::realtime::RoomService::secondsKept + 2);
        ReturnAndLose(device);
    });
}

TEST(Interruptions, RestartedServerReturnsBothStakes) {
    Device::PlayBoth({}, [](Device& device) {
        StartRankedDuel(device);
        EXPECT_LT(UserData::Instance()->TotalTrophies(), 600);
        if (device.isHost) device.RestartService();
        WaitForText(device.game, "connection with the Server");
        device.game.Wait(30); // longer than the old server had been running
        ClickButtonWithText(device.game, "Reconnect");
        device.game.WaitUntil(&GameControl::IsGameOver);
        EXPECT_EQ(GameControl::Instance()->result, MatchResult::Draw);
        EXPECT_EQ(UserData::Instance()->TotalTrophies(), 600);
        WaitForText(device.game, "Match Complete"); // not that the opponent never came
    });
}

TEST(Interruptions, AbsentLoserCannotPlayOn) {
    Device::PlayBoth({.hostMayDie = true}, [](Device& device) {
        device.StartMatch();
        if (device.isHost) {
            WaitForText(device.game, "Gustav has been disconnected");
            GameControl::LostLife(3, false);
        } else {
            device.SetOffline(true);
            WaitForText(device.game, "connection with the Server");
        }
        device.WaitForOther();
        if (device.isHost) device.Die();
        ReturnAndLose(device);
    });
}

TEST(Interruptions, HiddenMasterHandsOverAndCatchesUp) {
    Device::PlayBoth({.conditions = {.delay = 0.1}}, [](Device& device) {
        StartLongMatch(device);
        for (const double away : {0., 0., 3., 0., 9., 45., 1., 20., 0.}) {
            device.game.Wait(4.3);
            const bool wasMaster = RemoteCalls::IsMaster();
            device.WaitForOther();
            if (wasMaster) device.PutInBackground(away);
            device.ExpectEqualMatches();
            ASSERT_NE(RemoteCalls::IsMaster(), wasMaster);
        }
        const int round = Bosses().bossRound;
        EXPECT_GE(round, 2);
        device.game.WaitUntil([&] { return Bosses().bossRound > round; }, 90, "the next round");
    });
}

TEST(Interruptions, LastToHideTheGameStaysMaster) {
    Device::PlayBoth({.conditions = {.delay = 0.1}}, [](Device& device) {
        StartLongMatch(device);
        device.WaitForOther();
        if (!device.isHost) device.game.Wait(1);
        device.PutInBackground(device.isHost ? 30 : 2);
        if (device.isHost) return;
        ASSERT_TRUE(RemoteCalls::IsMaster());
        device.game.WaitUntil([] { return SpawnManager::GetCurrentWaveIndex() >= 0; }, 15, "the first wave");
    });
}

class BothInBackground : public testing::TestWithParam<Moment> {};

TEST_P(BothInBackground, FirstToReturnBecomesMaster) {
    Device::PlayBoth({.conditions = {.delay = 0.1}}, [](Device& device) {
        StartLongMatch(device);
        // In each round, one device is the first to leave and also the first to return.
        for (const bool isHostFirst : {true, false, false, true}) {
            const bool isFirst = device.isHost == isHostFirst;
            device.game.WaitUntil(GetParam().hasCome, 150, GetParam().name);
            device.WaitForOther();
            device.game.Wait(isFirst ? 0 : 0.5);
            device.PutInBackground(isFirst ? 20 : 120);
            if (isFirst) {
                device.game.WaitUntil(&RemoteCalls::IsMaster, 0.3, "the role of master");
                RscManager::GainRsc(2000, true);
                const int round = Bosses().bossRound, bought = TowerManager::GetSide(true).spawnCounter;
                device.game.WaitUntil([&] { return Bosses().bossRound > round; }, 100, "the next round");
                EXPECT_GT(TowerManager::GetSide(true).spawnCounter, bought);
            }
            device.ExpectEqualMatches();
            EXPECT_EQ(RemoteCalls::IsMaster(), isFirst);
        }
    });
}
INSTANTIATE_TEST_SUITE_P(, BothInBackground,
                         testing::Values(Moment{"Wave", [] { return SpawnManager::Instance()->spawner.IsSpawning(); }},
                                         Moment{"Roll",
                                                [] { return Bosses().bossRound > 0 && Bosses().roll.IsPending(); }},
                                         Moment{"Boss", &SpawnManager::IsBossWave}));

TEST(Interruptions, BossComesAfterBothWereAway) {
    Device::PlayBoth({.conditions = {.delay = 0.1}}, [](Device& device) {
        StartLongMatch(device);
        const WaveClock& clock = SpawnManager::Instance()->clock;
        for (SubWave& subWave : SpawnManager::Instance()->waveList.front().subWaveList) subWave.delay = 9;
        device.game.WaitUntil([] { return SpawnManager::GetCurrentWaveIndex() >= 0; }, 30, "the first wave");
        device.WaitForOther();
        if (!device.isHost) device.game.WaitUntil([&] { return clock.IsWaveWaiting(); }, 15, "the second wave's call");
        device.PutInBackground(device.isHost ? 20 : 60);
        if (device.isHost) device.game.WaitUntil(&SpawnManager::IsBossWave, 30, "the boss");
        device.ExpectEqualMatches();
    });
}

TEST(Interruptions, SimultaneousReturnAgreesOnMaster) {
    Device::PlayBoth({.conditions = {.delay = 0.1}}, [](Device& device) {
        device.StartMatch();
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        if (device.isHost)
            for (const bool isPlayer : {true, false}) RscManager::GainRsc(2000, isPlayer);
        for (const double between : {0., 0.05, 0.1, 0.15, 0.2}) {
            device.game.Wait(device.isHost ? 4 : 5);
            device.PutInBackground(device.isHost ? 6 : 5 + between);
            // Possibly both devices still think that they are the master.
            TowerManager::BuyTower(true);
            device.ExpectEqualMatches();
            const std::string role = RemoteCalls::IsMaster() ? "master" : "guest";
            EXPECT_NE(device.WaitForOther(role), role);
        }
    });
}

TEST(Interruptions, MatchWithNewMasterIsNotRecorded) {
    Device::PlayBoth({}, [](Device& device) {
        CassetteRecorder::keepsLocalCopies = true;
        NbGameManager::settings.maxDistToEndToRecord = -1; // record however close creeps get to the opponent's exit
        StartLongMatch(device);
        device.game.WaitUntil([] { return SpawnManager::GetCurrentWaveIndex() >= CassetteRecorder::minWaveToSave; },
                              120);
        device.WaitForOther();
        if (device.isHost) device.PutInBackground(1);
        device.ExpectEqualMatches();
        GameControl::LostLife(1000, true); // the new master loses
        device.game.WaitUntil(&GameControl::IsGameOver);
        device.WaitForOther();
        EXPECT_EQ(std::filesystem::exists(engine::Folders::Data() / "recordings"), false);
    });
}

TEST(Interruptions, RemainingPlayerGetsNextWaveAtOnce) {
    Device::PlayBoth({.hostMayDie = true}, [](Device& device) {
        StartLongMatch(device);
        const SpawnManager& waves = *SpawnManager::Instance();
        device.game.WaitUntil([&] { return waves.waveList.at(0).spawned && waves.clock.timeToNextWave > 2; }, 60);
        if (device.isHost) device.Die();
        device.game.WaitUntil([] { return SpawnManager::GetCurrentWaveIndex() == 1; }, 1, "the next wave");
    });
}

TEST(Interruptions, CanForfeitTheMatch) {
    Device::PlayBoth({}, [](Device& device) {
        GameDriver& game = device.game;
        NbGameManager::settings.pauseOnDisconnect = true;
        device.StartMatch();
        if (device.isHost) {
            WaitForText(game, "Gustav has been disconnected");
            EXPECT_FALSE(GameControl::IsGamePaused());
            return;
        }
        device.SetOffline(true);
        WaitForText(game, "Connection timed out");
        EXPECT_TRUE(GameControl::IsGamePaused());
        for (const char* button : {"Leave", "OK"}) {
            game.Wait(1);
            ClickButtonWithText(game, button);
        }
        game.WaitUntil([] { return engine::SceneManager::ActiveName() == "StandardMenu"; });
    });
}

TEST(Interruptions, EndDuringCatchUpHasUsualSpeed) {
    GameDriver game;
    game.StartGame();
    MatchStart::StartMatchmaking(MatchType::New);
    game.WaitUntil([] { return GameControl::IsReady() && !OverrideFader::IsRunning(); }, 20);
    game.Pause(true);
    engine::Clock::AdvanceForTest(30);
    game.Pause(false);
    game.Wait(0.5);
    ASSERT_EQ(engine::Time::Scale(), 20);
    GameControl::EndGame(MatchResult::Win);
    game.PlayFrames(2);
    EXPECT_LE(engine::Time::Scale(), 1);
}

TEST(Interruptions, BotMatchCatchesUpAtMostHalfAMinute) {
    GameDriver game;
    game.StartGame();
    MatchStart::StartMatchmaking(MatchType::New);
    game.WaitUntil([] { return GameControl::IsReady() && !OverrideFader::IsRunning(); }, 20);
    GameControl::Instance()->life = 1000;
    const auto stayAway = [&](double seconds) {
        game.Pause(true);
        engine::Clock::AdvanceForTest(seconds);
        game.Pause(false);
        game.PlayFrames(2);
    };
    const float before = GameControl::Instance()->totalGameTime;
    stayAway(30);
    game.Wait(1.4);
    EXPECT_EQ(engine::Time::Scale(), 20);
    game.Wait(0.2);
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_NEAR(GameControl::Instance()->totalGameTime - before, 30, 1);

    stayAway(31);
    const float stoppedAt = GameControl::Instance()->totalGameTime;
    game.Wait(0.5);
    EXPECT_EQ(GameControl::Instance()->totalGameTime, stoppedAt);
    game.WaitUntil([] { return engine::SceneManager::ActiveName() == "StandardMenu"; });
}

TEST(Interruptions, MatchForfeitedEarlyNeverBegins) {
    GameDriver game;
    game.StartGame();
    MatchSetup::onCompleted.Subscribe(&game, [] { GameController::match.startDelay = 0.5f; });
    MatchStart::StartMatchmaking(MatchType::New);
    game.WaitUntil(&GameControl::Available, 20);
    game.Pause(true);
    engine::Clock::AdvanceForTest(31);
    game.Pause(false);
    while (GameControl::Available()) {
        game.PlayFrames();
        ASSERT_FALSE(GameControl::IsReady());
    }
}
