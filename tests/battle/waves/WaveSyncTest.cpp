/*
 * Checks how two devices keep a duel in step, by running one of them against a fake link. Time
 * comes from the room's clock, the master decides about waves and creeps, and the guest acts only
 * on the calls it receives. A test first starts a normal match, then creates a Device, which turns
 * it into a multiplayer one, and after that moves time with Play(), so that calls sent through the
 * server also come back.
 */
#include "game/battle/perks/RscManager.h"
#include "tests/battle/waves/Waves.h"
#include "tests/multiplayer/FakeLink.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

/// One device of a duel between two players, in a room whose clock has run for weeks.
class Device : public FakeLink {
public:
    Device(Waves& match, bool isMaster) : FakeLink(isMaster), match(match) {
        GameController::match.type = MatchType::Multiplayer;
        GameControl::Instance()->inGameNetworkState = InGameNetworkState::ConnectedAndReady;
        SpawnManager& manager = Waves::Manager();
        // Stops the boss roll that belongs to the match as it was first started, before StartGame
        // begins the multiplayer one.
        manager.bosses.roll.Stop();
        manager.StartGame(true);
        manager.tables = {};
        manager.clock.waveIntervalList = {10};
        manager.bosses.bossTimerList = {25};
    }
    // A float can only tell apart steps of 0.5 s at 5 million, so any time rounded to one on the
    // way would show up as a jerky countdown.
    double RoomTime() const override { return 5e6 + engine::Time::Real(); }

    /// Plays for this long, and echoes each call that was sent through the server.
    void Play(double seconds) {
        for (int step = 0; step < std::lround(seconds / engine::Time::FixedStep()); ++step) {
            for (; echoed < sent.size(); ++echoed)
                if (const Sent call = sent[echoed]; call.to == RemoteCalls::To::AllViaServer)
                    RemoteCalls::Receive({}, call.call, call.values);
            match.game.PlayFrames();
        }
    }
    // Delivers a call as if this sender had sent it, and returns whether it was accepted. The name
    // has to be that of a registered call.
    static bool Hear(const Sender& sender, std::string_view name, const RemoteValueList& values) {
        return RemoteCalls::Receive(
            sender, (*std::ranges::find(AnyRemoteCall::All(), name, &AnyRemoteCall::name))->code, values);
    }

private:
    Waves& match;
    // Index of the next call to echo. It isn't reset when a test clears the list of sent calls.
    std::size_t echoed = 0;
};

// The first wave starts 8 s after the match. At 20.1 s, wave 1 has begun at 18 and wave 2 is due
// at 28, so 7.9 s remain. The boss is due 25 s after the first wave, at 33, which leaves 12.9.
TEST(WaveSync, WavesAndBossFollowRoomTime) {
    Waves match;
    Device master(match, true);
    WaveClock& clock = Waves::Manager().clock;
    master.Play(7.9);
    EXPECT_FALSE(GameControl::HasGameStarted());
    master.Play(0.2);
    EXPECT_EQ(Waves::Manager().currentWaveIdx, 0);
    master.Play(12);
    EXPECT_NEAR(SpawnManager::GetTimeToNextWave(), 7.9, 0.03);
    EXPECT_NEAR(SpawnManager::GetTimeToNextBoss(), 12.9, 0.03);

    clock.MultiplayerGamePaused(false); // no effect without an earlier pause
    clock.MultiplayerGamePaused(true);
    GameControl::Instance()->gameState = GameControl::GameState::Paused;
    // The room's clock runs on during the pause, so its 12 s have to be taken out of both
    // countdowns. After one more second of play they show 6.9 and 11.9.
    master.Play(12);
    GameControl::Instance()->gameState = GameControl::GameState::Playing;
    clock.MultiplayerGamePaused(false);
    master.Play(1);
    EXPECT_NEAR(SpawnManager::GetTimeToNextWave(), 6.9, 0.03);
    EXPECT_NEAR(SpawnManager::GetTimeToNextBoss(), 11.9, 0.03);

    // The boss wave begins 3 s after its countdown has run out: not yet after 2.9 s, but after
    // 3.2.
    master.Play(11.9 + 2.9);
    EXPECT_FALSE(SpawnManager::IsBossWave());
    master.Play(0.3);
    EXPECT_TRUE(SpawnManager::IsBossWave());
    Waves::KillAll();
    master.Play(8.2);
    EXPECT_EQ(SpawnManager::GetBossRound(), 1);
    // Waves 0 to 2 came before the boss, which took index 3.
    EXPECT_EQ(Waves::Manager().currentWaveIdx, 4);
}

TEST(WaveSync, SpawnedCreepsAreSentBeforeParentDies) {
    Waves match;
    Device master(match, true);
    UnitCreep& slime = match.Alone("Boss_Slime");
    // Drops the calls that announced the slime itself, so that only those caused by its death are
    // counted.
    master.sent.clear();
    slime.Destroyed(true);
    std::vector<std::string_view> told;
    for (const auto& call : master.sent)
        told.push_back((*std::ranges::find(AnyRemoteCall::All(), call.call, &AnyRemoteCall::code))->name);
    // Counts the new creeps announced before the first call that destroys one. A guest thus hears
    // of the children while their parent still exists.
    EXPECT_EQ(std::count(told.begin(), std::ranges::find(told, "DestroyCreep"), "Creep"),
              slime.abilities.spawnOnDestroyed.count);
}

TEST(WaveSync, GuestOnlyShowsMastersDecisions) {
    MatchDescription description = MatchDriver::Duel();
    description.isHost = false;
    Waves match(description);
    Device guest(match, false);
    // Longer than the 8 s after which a master would start. The guest has to wait for the master's
    // call, and refuses one from another guest.
    guest.Play(10);
    EXPECT_FALSE(GameControl::HasGameStarted());
    EXPECT_FALSE(Device::Hear(FakeLink::guest, "SpawnNextWaveRPC", {false}));
    ASSERT_TRUE(Device::Hear(FakeLink::master, "SpawnNextWaveRPC", {false}));
    guest.Play(10);
    // Starting a wave doesn't make the guest spawn creeps by itself.
    EXPECT_TRUE(match.arrivals.empty());

    // Spawns a creep on the host's road, which is the first in the scene. Its z coordinates are negative.
    ASSERT_TRUE(
        Device::Hear(FakeLink::master, "Creep", {0, 77.0f, -1.0f, 2.0f, 15, 0, 0, 0, 0, glm::vec3(0), false, 1}));
    ASSERT_EQ(Waves::Creeps(false).size(), 1u);
    UnitCreep& creep = *Waves::Creeps(false).front();
    const glm::vec3 place = creep.GetPos();
    EXPECT_LT(place.z, 0);
    guest.Play(1);
    // A kill on the guest's own device has no effect: the creep keeps its place and its 77 HP
    // until the master says otherwise.
    creep.Destroyed(true);
    EXPECT_EQ(creep.GetPos(), place);
    EXPECT_EQ(creep.hp, 77);

    const int hammers = RscManager::GetRscAmount(false);
    // The 1 is the creep's number, the last value of the call that spawned it. The kill pays the
    // 15 hammers given in that call.
    ASSERT_TRUE(Device::Hear(FakeLink::master, "DestroyCreep", {1, true}));
    EXPECT_TRUE(Waves::Creeps(false).empty());
    EXPECT_EQ(RscManager::GetRscAmount(false), hammers + 15);
    EXPECT_TRUE(Waves::Manager().waveList[0].IsCleared(false));
    guest.Play(2);
    // The killed creep doesn't cross by the guest's own decision either, so the log still holds
    // just the one.
    EXPECT_EQ(match.arrivals.size(), 1u);
}

TEST(WaveSync, ReturningPlayerAdoptsPlausibleWave) {
    Waves match;
    SpawnManager& manager = Waves::Manager();
    std::vector<int> shown;
    SpawnManager::onReturnToGameWaveE.Subscribe(&match, [&](int wave) { shown.push_back(wave); });
    manager.ReturnToGame();
    manager.SyncWaveListAfterReconnection(8);
    manager.SyncCurrentWaveAfterReconnection(7);
    manager.ReturnToGame();
    // Players see numbers that are one higher than the index, so index 7 is shown as 8.
    EXPECT_EQ(shown, (std::vector{1, 8}));
    EXPECT_EQ(SpawnManager::GetTotalWaveCount(), 9);

    // One more than the largest int would overflow, and a list of that length couldn't be
    // generated, so such values must leave a list of moderate size with a valid current wave.
    manager.SyncCurrentWaveAfterReconnection(std::numeric_limits<int>::max());
    manager.SyncWaveListAfterReconnection(std::numeric_limits<int>::max());
    EXPECT_LT(SpawnManager::GetTotalWaveCount(), 20'000);
    EXPECT_NE(manager.CurrentWave(), nullptr);
}

} // namespace
