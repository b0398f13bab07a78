#include "engine/core/Log.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/multiplayer/RoomLink.h"
#include "game/multiplayer/SharedObject.h"
#include "services/realtime/RoomClient.h"
#include "services/realtime/protocol/Packer.h"
#include "services/realtime/rooms/Prices.h"
#include "tests/multiplayer/Device.h"
#include "tests/support/MatchDriver.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>

using namespace TDCore;
using services::realtime::RoomClient;

namespace {

/// Creates remote calls of every kind in the game, with random values.
class Stranger {
public:
    std::pair<const AnyRemoteCall*, RemoteValueList> Call() {
        const AnyRemoteCall* call = Pick(AnyRemoteCall::All());
        RemoteValueList values = call->Sample();
        for (RemoteValue& value : values) std::visit([this](auto& plain) { Fill(plain); }, value);
        if (call->name == "ObservedState") values.back() = State();
        return {call, values};
    }
    std::string Noise() {
        const auto [call, values] = Call();
        std::string bytes = RoomLink::Pack(call->code, values);
        for (int left = 1 + Below(4); left > 0; --left) bytes[Below(bytes.size())] = static_cast<char>(random());
        return bytes;
    }

private:
    int Below(std::size_t count) { return static_cast<int>(random() % count); }
    template <class List> typename List::value_type Pick(const List& list) {
        return *std::next(list.begin(), Below(list.size()));
    }
    int SomeId() { return SharedObject::All().empty() ? 0 : Pick(SharedObject::All()).first; }

    void Fill(bool& value) { value = Below(2) == 0; }
    void Fill(int& value) {
        value = Pick(std::array{SomeId(), SomeId(), SomeId() + 1, Below(4), Below(4), Below(20), Below(120), -1,
                                std::numeric_limits<int>::max(), std::numeric_limits<int>::min()});
    }
    void Fill(float& value) { value = Pick(std::array{0.f, 1.f, -1.f, 2.5f, 100.f, 3e38f, -3e38f, 1e-40f}); }
    void Fill(double& value) { value = Pick(std::array{0., -1., 1e300, RemoteCalls::RoomTime()}); }
    void Fill(glm::vec3& value) { Fill(value.x), Fill(value.y), Fill(value.z); }
    void Fill(std::string& value) {
        value = Pick(std::array<std::string, 4>{"", "{", std::string(3000, '['),
                                                R"({"cooldown":-1e38,"currentAttackPhase":7,"remainingAmmo":-5})"});
    }
    template <class T> void Fill(std::vector<T>& list) {
        list.resize(Below(7));
        for (T& each : list) Fill(each);
    }
    std::string Effects() {
        services::realtime::Packer effects;
        const auto write = [&](auto value) { Fill(value), effects.Write(value); };
        for (const int count : {1, 3, 5}) effects.Array(count); // arrays for the stacks, a stack and its recipe
        for (const int value : {Pick(Effect_DB::GetPrefabIDList()), 0, Below(100), Below(6)}) effects.Write(value);
        for (const int count : {1, 2}) effects.Array(count); // arrays for the changes and a change
        write(0), write(0.f), write(0.f), write(0);
        return effects.bytes;
    }
    std::string State() {
        services::realtime::Packer state;
        state.Write(Below(3) == 0 ? -1 - Below(3) : SomeId());
        state.Write(1 << Below(26));
        RemoteValue value = Pick(
            std::array<RemoteValue, 8>{0, 0, 0.f, 0., false, std::string(), std::vector<int>(), std::vector<float>()});
        std::visit([this](auto& plain) { Fill(plain); }, value);
        if (Below(10) == 0) value = NAN;
        if (Below(4) == 0) value = Effects();
        state.Write(value);
        return state.bytes;
    }

    std::mt19937 random{static_cast<unsigned>(RepeatCount("KORVANE_SEED", 1))};
};

/// Starts a match and plays until both sides have towers and some creeps are on their way.
void StartBusyMatch(Device& device) {
    device.StartMatch();
    GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
    for (int node = 0; node < 8 && device.isHost; ++node)
        for (const bool isPlayer : {true, false}) MatchDriver::Build(node / 2, node, 0, isPlayer);
    device.game.WaitUntil([] { return ActiveUnits::GetActiveUnitList().size() > 2; }, 30);
    device.WaitForOther();
}

bool GivesUp(const AnyRemoteCall& call) {
    return call.code == static_cast<unsigned>(NetworkGameEvent::LostLife) ||
           call.code == static_cast<unsigned>(NetworkGameEvent::SurrenderedGame);
}

} // namespace

TEST(HostileOpponent, CannotCheatAsGuest) {
    Device::PlayBoth({}, [](Device& device) {
        StartBusyMatch(device);
        if (!device.isHost) return (void)device.WaitForOther();
        const auto masters = [] {
            const auto towers = TowerManager::GetActiveTowerList(true);
            return std::tuple(std::vector(towers.begin(), towers.end()), GameControl::GetLife(true),
                              RscManager::GetRscAmount(true), ActiveUnits::GetActiveUnitList(),
                              SpawnManager::GetCurrentWaveIndex());
        };
        const auto before = masters();
        const int hammers = RscManager::GetRscAmount(false), guestActor = RoomClient::Instance().OtherPlayer()->actor;
        Stranger stranger;
        for (int left = RepeatCount("KORVANE_MESSAGES", 20'000); left > 0; --left) {
            RoomClient::Instance().onRelayed(guestActor, false, stranger.Noise());
            const auto [call, values] = stranger.Call();
            if (GivesUp(*call) && values.back() == RemoteValue(true)) continue; // guests may give up
            RemoteCalls::Receive({false, false}, call->code, values);
            ASSERT_LE(RscManager::GetRscAmount(false), hammers) << call->name;
        }
        EXPECT_TRUE(masters() == before);
        EXPECT_LE(TowerManager::GetActiveTowerList(false).size(), 8u + 5); // the guest can't pay for more
        device.WaitForOther();
    });
}

TEST(HostileOpponent, CannotClaimVictoryAndLeave) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch();
        RoomClient& client = RoomClient::Instance();
        if (!device.isHost) {
            client.SetOwnProperties({{"hasLost", false}});
            client.LeaveRoom();
            return (void)device.WaitForOther();
        }
        device.game.WaitUntil([&] { return client.OtherPlayer()->isInactive; });
        device.PutInBackground(0); // changes a property, so the game looks at the other player's again
        device.game.Wait(1);
        EXPECT_FALSE(GameControl::IsGameOver());
        device.WaitForOther();
    });
}

TEST(HostileOpponent, CannotOverloadMasterByReturning) {
    Device::PlayBoth({}, [](Device& device) {
        StartBusyMatch(device);
        RoomClient& client = RoomClient::Instance();
        const std::string isBack = RoomLink::Pack(static_cast<unsigned>(NetworkGameEvent::OpponentReconnected), {0});
        const double spentBefore = client.Spent(), began = engine::Time::Real();
        // The guest returns more often than the service allows, since the game doesn't rely on that limit.
        while (device.isHost && engine::Time::Real() < began + 20) {
            ASSERT_TRUE(client.IsMaster());
            client.onPlayerEntered(*client.OtherPlayer());
            client.onRelayed(client.OtherPlayer()->actor, false, isBack);
            device.game.PlayFrames();
        }
        const double share =
            (client.Spent() - spentBefore) / 20 / services::realtime::Prices::clientAllowance.perSecond;
        EXPECT_LT(share, 0.5);
        EXPECT_TRUE(!device.isHost || share > 0.2) << "the guest should still be answered: " << share;
        device.WaitForOther();
        device.game.Wait(2);
        device.ExpectEqualMatches();
    });
}

TEST(HostileOpponent, CannotCrashGuestAsMaster) {
    Device::PlayBoth({}, [](Device& device) {
        StartBusyMatch(device);
        if (device.isHost) return (void)device.WaitForOther();
        device.game.TolerateErrors();
        Stranger stranger;
        const int masterActor = RoomClient::Instance().OtherPlayer()->actor;
        for (int left = RepeatCount("KORVANE_MESSAGES", 5000); left > 0; --left) {
            RoomClient::Instance().onRelayed(masterActor, true, stranger.Noise());
            const auto [call, values] = stranger.Call();
            RemoteCalls::Receive({false, true}, call->code, values);
            if (GameControl::IsGameOver()) GameControl::Instance()->gameState = GameControl::GameState::Playing;
            if (left % 50 == 0) device.game.PlayFrames();

            for (const bool isPlayer : {true, false}) {
                ASSERT_GE(GameControl::GetLife(isPlayer), 0) << call->name;
                ASSERT_GE(RscManager::GetRscAmount(isPlayer), 0) << call->name;
                for (const UnitTower* tower : TowerManager::GetActiveTowerList(isPlayer))
                    ASSERT_TRUE(tower->level >= 0 && tower->level <= tower->HighestLevel() && tower->nodeID >= 0 &&
                                (tower->nodeID < 15 || FreeGround::IsNode(tower->nodeID)))
                        << call->name;
            }
            for (const Unit* creep : ActiveUnits::GetActiveUnitList())
                ASSERT_TRUE(!std::isnan(creep->hp) && glm::length(creep->GetPos()) < 100) << call->name;
        }
        device.WaitForOther();
    });
}
