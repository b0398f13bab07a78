/*
 * Reports both sides' ping through onPings at a fixed interval, measured in a match with another
 * player and invented against a bot. In a room, the device writes its own ping and the server time
 * into the room properties, and reads the other player's pair to judge how old it is.
 * opponentsLast carries the last result over to a reconnect, when there is no room to read. The
 * boss window events only set a flag, which the next invented ping takes into account.
 */
#include "game/multiplayer/match/PingManager.h"

#include "engine/core/Random.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/core/time/NetworkInfo.h"
#include "services/network/Network.h"
#include "services/realtime/RoomClient.h"

using namespace services::realtime;
using namespace TDCore;

namespace {

const engine::Registered<PingManager> registeredPingManager;

constexpr double secondsBetween = 5;
// Two send intervals of 5 seconds. A ping of exactly this age still counts as fresh.
constexpr int oldestPingMs = 10'000;
constexpr std::size_t manyCreeps = 10;

std::string PingKey(int actor) { return fmt::format("{}Ping", actor); }
std::string TimeKey(int actor) { return fmt::format("{}LastPingUpdate", actor); }

} // namespace

void PingManager::OnStart() {
    onNextBossE.Subscribe(this, [this](const std::vector<Boss>&) { bossWindowOpen = true; });
    onCloseNextBossWindowE.Subscribe(this, [this](int, const Boss&) { bossWindowOpen = false; });
}

void PingManager::OnUpdate() {
    if (engine::Time::Real() < nextUpdate) return;
    nextUpdate = engine::Time::Real() + secondsBetween;
    onPings(GameController::IsMultiplayerGame() ? GetRealPhotonPings() : GetFakeAiPings());
}

PingManager::Pings PingManager::GetRealPhotonPings() {
    RoomClient& client = RoomClient::Instance();
    const Player* other = client.OtherPlayer();
    if (!client.IsInRoom()) {
        const bool comesBack = GameControl::Instance()->inGameNetworkState == InGameNetworkState::Reconnecting;
        return {disconnected, comesBack ? opponentsLast : disconnected};
    }
    const int now = client.ServerTimestamp();
    client.SetRoomProperties({{PingKey(client.OwnActor()), client.RoundTripMs()}, {TimeKey(client.OwnActor()), now}});
    if (other == nullptr || other->isInactive) return {client.RoundTripMs(), opponentsLast = stale};

    const Properties& room = client.CurrentRoom()->properties;
    // If the other player hasn't written anything yet, the age and the ping are both 0, not stale.
    // The unsigned subtraction survives the wrap: now = -2147483000 and written = 2147483000 give
    // an age of 1296 ms.
    const auto written = static_cast<unsigned>(ValueOr(room, TimeKey(other->actor), now));
    const auto age = static_cast<int>(static_cast<unsigned>(now) - written); // the timestamps wrap around
    opponentsLast = age > oldestPingMs ? stale : ValueOr(room, PingKey(other->actor), 0);
    return {client.RoundTripMs(), opponentsLast};
}

PingManager::Pings PingManager::GetFakeAiPings() const {
    if (services::Network::kind == services::Network::Kind::None) return {offline, offline};
    return {NetworkInfo::Available() ? NetworkInfo::GetPing() : 0, GenerateAiPing()};
}

int PingManager::GenerateAiPing() const {
    if (GameController::IsTutorialGame()) return disconnected;
    // A drawn 60 becomes 90 with 11 creeps, and 180 if the boss window is open as well. Exactly 10
    // creeps change nothing.
    auto ping = static_cast<float>(engine::Random::Decoration().Range(0, 100));
    if (ActiveUnits::GetActiveUnitList().size() > manyCreeps) ping *= 1.5f;
    if (bossWindowOpen) ping *= 2;
    return static_cast<int>(ping);
}
