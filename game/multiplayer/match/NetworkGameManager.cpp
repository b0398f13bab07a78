#include "game/multiplayer/match/NetworkGameManager.h"

#include "engine/core/Random.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/NetworkInfo.h"
#include "game/multiplayer/SharedObject.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/multiplayer/match/MatchInterruptions.h"
#include "game/multiplayer/match/MatchLink.h"
#include "game/multiplayer/state/PUNResourceTracker.h"
#include "game/multiplayer/state/StateStream.h"
#include "game/opponents/recordings/CassetteRecorder.h"
#include "services/realtime/RoomClient.h"

using namespace services::realtime;
using namespace TDCore;
using Notice = MatchInterruptions::Notice;

namespace {

const engine::Registered<NetworkGameManager> registeredNetworkGameManager;

const RemoteCall<&NetworkGameManager::OnOpponentReconnected> opponentReconnected{NetworkGameEvent::OpponentReconnected,
                                                                                 From::Anyone};
const RemoteCall<&NetworkGameManager::OnSyncBegins> syncBegins{"SyncBegins", From::Master};
const RemoteCall<&NetworkGameManager::OnSyncClient> syncClient{NetworkGameEvent::SyncClient, From::Master};
const RemoteCall<&NetworkGameManager::OnStartGameAfterDisconnection> startGameAfterDisconnection{
    NetworkGameEvent::StartGameAfterDisconnection, From::Anyone};

constexpr const char* gameLoaded = "gameLoaded";
constexpr const char* hasLost = "hasLost";
constexpr float secondsToAnswer = 5;         // for a master that is asked for the match
constexpr float longestSeemingReconnect = 5; // seconds that a match with a bot pretends to reconnect
constexpr double clockTolerance = 5;         // seconds by which the room service's time may seem to vary

/// Returns when the room service was started, on this device's clock. The service's own time begins at 0 then.
double ServiceStart() { return engine::Clock::SteadySeconds() - RoomClient::Instance().ServerTime(); }

InGameNetworkState& NetworkState() { return GameControl::Instance()->inGameNetworkState; }
bool PausesOnDisconnect() { return NbGameManager::settings.pauseOnDisconnect; }

} // namespace

NetworkGameManager::NetworkGameManager() = default;
NetworkGameManager::~NetworkGameManager() = default;

// ---------------------------------------------------------------- beginning and end

void NetworkGameManager::OnCreate() {
    SceneSingleton::OnCreate();
    if (!GameController::IsMultiplayerGame()) return;
    link = std::make_unique<MatchLink>();
    RoomClient& client = RoomClient::Instance();
    client.onPlayerProperties.Subscribe(this, [this](const Player&, const Properties&) {
        CheckAllPlayerLoadedLevel();
        CheckOthersResult();
    });
    client.onMasterSwitched.Subscribe(this, [this](const Player&) { OnMasterClientSwitched(); });
    client.onPlayerLeft.Subscribe(this, &NetworkGameManager::OnPlayerLeftRoom);
    client.onPlayerEntered.Subscribe(this, &NetworkGameManager::OnPlayerEnteredRoom);
    client.onDisconnected.Subscribe(this, [this](const std::string&) { DisconnectGame(); });
    client.onConnected.Subscribe(this, &NetworkGameManager::OnConnectedToMaster);
    client.onJoinedRoom.Subscribe(this, &NetworkGameManager::OnJoinedRoom);
    client.onJoinRefused.Subscribe(this,
                                   [this](RefusalCode code) { OnJoinRoomFailed(code == RefusalCode::NoSeatToRejoin); });
    onGameOverE.Subscribe(this, [this](MatchResult) { OnGameOver(); });
}

void NetworkGameManager::OnStart() {
    if (!link || !RoomClient::Instance().IsInRoom()) return;
    currentRoomName = RoomClient::Instance().CurrentRoom()->name;
    serviceStart = ServiceStart();
    RoomClient::Instance().SetOwnProperties({{gameLoaded, true}});
}

void NetworkGameManager::CheckAllPlayerLoadedLevel() {
    const auto& players = RoomClient::Instance().CurrentRoom()->players;
    const auto hasLoaded = [](const Player& player) { return ValueOr(player.properties, gameLoaded, false); };
    if (isLoaded || players.size() < 2 || !std::ranges::all_of(players, hasLoaded)) return;
    isLoaded = true;
    isOriginalMasterClient = RoomClient::Instance().IsMaster();
    NetworkState() = InGameNetworkState::ConnectedAndReady;
}

void NetworkGameManager::OnUpdate() {
    if (link) return link->Deliver();
    if (!NbGameManager::settings.aiDisconnectKicks || !GameController::CountsForPlayer()) return;
    const bool isOnline = NetworkInfo::InternetReachable();
    if (std::exchange(wasOnline, isOnline) && !isOnline) DisconnectGame();
}

void NetworkGameManager::OnGameOver() {
    reconnecting.Stop();
    const GameControl& control = *GameControl::Instance();
    const bool hasLeftPartner = control.hasSurrendered && GameControl::IsCoopMode();
    const bool hasLostDuel = control.result == MatchResult::Lose && !GameControl::IsCoopMode();
    // Tells an opponent who is away when they return, even if this player has left the room by then.
    if (control.result != MatchResult::Draw && !GameControl::IsCoopMode())
        RoomClient::Instance().SetOwnProperties({{hasLost, hasLostDuel}});
    // If the room stayed open, a player who is away could return to their seat, play on alone and win.
    if (RoomClient::Instance().IsMaster() && !hasLeftPartner && !hasLostDuel)
        RoomClient::Instance().SetRoomOptions(
            {.keepsSeats = RoomClient::Instance().CurrentRoom()->options.keepsSeats, .isOpen = false});
    // If the match continues for the other player, its master must not be a device whose match is over. So this also
    // cancels a return to the room.
    if (control.result == MatchResult::Draw || hasLeftPartner || !RoomClient::Instance().IsInRoom())
        RoomClient::Instance().LeaveRoom();
}

void NetworkGameManager::OnDestroy() {
    if (link) RoomClient::Instance().LeaveRoom();
    link.reset();
}

// ---------------------------------------------------------------- the other player

void NetworkGameManager::OnMasterClientSwitched() {
    engine::Log::Info("[NetworkGameManager] OnMasterClientSwitched : {} : {}",
                      RoomClient::Instance().CurrentRoom()->master, RoomClient::Instance().IsMaster());
    if (RoomClient::Instance().IsMaster() &&
        // This device was waiting for the master to send the match, but is now the master itself.
        NetworkState() == InGameNetworkState::ConnectedAndSyncing) {
        link->DropNoCalls();
        NetworkState() = InGameNetworkState::ConnectedAndReady;
    }
    const Player* other = RoomClient::Instance().OtherPlayer();
    if (RoomClient::Instance().IsMaster() && other != nullptr && other->IsInBackground() && GameControl::IsReady())
        // If the other device came back at this very moment, it may have decided something as the master. Undo that.
        SendWholeMatch();
    StateStream::Instance()->OnMasterSwitched();
    if (RoomClient::Instance().IsMaster()) OnMasterClientSwitchedE();
    else CassetteRecorder::AbortRecording(); // from now on, the other device builds the towers
}

/// Ends the match if the other player's match is over and this device has missed the end.
void NetworkGameManager::CheckOthersResult() {
    const Player* other = RoomClient::Instance().OtherPlayer();
    const bool* lost = other != nullptr ? Find<bool>(other->properties, hasLost) : nullptr;
    if (lost == nullptr || GameControl::IsGameOver()) return;
    // While this device runs the match, the other one can't decide to win.
    if (!*lost && RoomClient::Instance().IsMaster() && NetworkState() != InGameNetworkState::Reconnecting) return;
    GameControl::Instance()->SyncLife(0, !*lost);
}

void NetworkGameManager::OnPlayerLeftRoom(const Player&) {
    if (isOpponentBackgroundTimeExceeded || GameControl::Instance()->opponentSurrendered || GameControl::IsGameOver())
        return;
    if (numberOfTimesOpponentDisconnected++ < MAX_TIMES_DISCONNECTION_ALLOWED)
        MatchInterruptions::onNotice(Notice::OpponentLeft, {});
    if (PausesOnDisconnect()) {
        isOpponentBackgroundTimeExceeded = true;
        return;
    }
    // In a duel, the remaining player doesn't have to wait for the next wave. But don't call the wave before it can
    // start: a device that returns in the meantime, and then becomes the master, wouldn't know about the call.
    if (GameControl::IsPVPMode()) SpawnManager::Instance()->clock.StartNextWaveEarly();
}

void NetworkGameManager::OnPlayerEnteredRoom(const Player&) {
    isSyncPending = true;
    if (!isOpponentBackgroundTimeExceeded) MatchInterruptions::onNotice(Notice::OpponentBack, {});
}

void NetworkGameManager::OnOpponentReconnected(const Sender& sender) {
    if (!sender.isLocal && RemoteCalls::IsMaster() && std::exchange(isSyncPending, false)) SendWholeMatch();
}

void NetworkGameManager::SendWholeMatch() {
    syncBegins.ToOthers(*this);
    StateStream::Instance()->SendEverything();
    SpawnManager::Instance()->bosses.TellMergeAgain();
    syncClient.ToOthers(*this, SpawnManager::GetCurrentWaveIndex(), SpawnManager::GetTotalWaveCount() - 1);
}

// ---------------------------------------------------------------- this player

void NetworkGameManager::DisconnectGame() {
    if (GameController::IsTutorialGame() || GameControl::IsGameOver() || GameControl::IsGamePaused() ||
        MatchInterruptions::Instance()->IsForfeited())
        return;
    NetworkState() = InGameNetworkState::Disconnected;
    reconnecting.Stop();
    if (GameControl::Instance()->hasSurrendered) return GameControl::Surrender(); // the server hasn't confirmed it
    if (!PausesOnDisconnect()) {
        return MatchInterruptions::onNotice(Notice::Disconnected, [self = engine::Ref(this)] {
            if (self && !GameControl::IsGameOver()) self->reconnecting = self->StartRoutine(self->Reconnect());
        });
    }
    // With `pauseOnDisconnect`, the player can't reconnect, and forfeits the match.
    MatchInterruptions::Instance()->PauseGame();
    if (isOriginalMasterClient) MatchInterruptions::Instance()->ForfeitGame(true);
    else MatchInterruptions::onNotice(Notice::TimedOut, [] { MatchInterruptions::Instance()->ForfeitGame(false); });
}

engine::Routine NetworkGameManager::Reconnect() {
    co_await engine::NextFrame();
    if (!NetworkInfo::InternetReachable()) MatchInterruptions::onNotice(Notice::NoInternet, {});
    while (!NetworkInfo::InternetReachable()) co_await engine::RealSeconds(1);
    NetworkState() = InGameNetworkState::Reconnecting;
    MatchInterruptions::onNotice(Notice::Connecting, {});
    if (link) {
        NbPhotonManager::ConnectToPhotonServer();
        if (NbPhotonManager::IsReadyToCreateRoom()) OnConnectedToMaster();
        co_return;
    }
    co_await engine::Seconds(engine::Random::Decoration().Range(0.f, longestSeemingReconnect));
    NetworkState() = InGameNetworkState::ConnectedAndReady;
    MatchInterruptions::onNotice(Notice::Connected, {});
    SpawnManager::Instance()->ReturnToGame();
}

void NetworkGameManager::OnConnectedToMaster() {
    if (NetworkState() == InGameNetworkState::Reconnecting && !GameControl::IsGameOver())
        RoomClient::Instance().RejoinRoom(currentRoomName);
}

void NetworkGameManager::OnJoinedRoom() {
    MatchInterruptions::onNotice(Notice::Connected, {});
    CheckOthersResult();
    if (GameControl::IsGameOver()) return;
    // If the match hasn't started here, report again that it is loaded, because the start waits for this report.
    if (!GameControl::IsReady()) {
        isLoaded = false;
        RoomClient::Instance().SetOwnProperties({{gameLoaded, true}});
    }
    NetworkState() = InGameNetworkState::ConnectedAndSyncing;
    if (RoomClient::Instance().IsMaster())
        return OnMasterClientSwitched(); // both devices were away, and this one's match is the one that counts
    link->DropCallsUntil(syncBegins);
    opponentReconnected.ToOthers(*this);
    if (GameController::IsWithStranger()) return; // a match that a stranger stalls is cancelled
    CallLater(secondsToAnswer, [] {               // a master whose game is off the screen may never answer
        if (NetworkState() == InGameNetworkState::ConnectedAndSyncing) RoomClient::Instance().AskForMasterRole();
    });
}

void NetworkGameManager::OnJoinRoomFailed(bool hasNoSeat) {
    // A restarted service has lost all rooms. Neither player is to blame, so both get their stakes back.
    const bool isRoomLost = hasNoSeat && ServiceStart() > serviceStart + clockTolerance;
    if (hasNoSeat) MatchInterruptions::onNotice(isRoomLost ? Notice::Connected : Notice::TimedOut, {});
    NetworkState() = InGameNetworkState::Disconnected;
    GameControl::EndGame(isRoomLost ? MatchResult::Draw : MatchResult::Lose);
}

void NetworkGameManager::OnSyncBegins() {
    // The recording now has a gap. The master only sends the towers as they are, not how they were built.
    CassetteRecorder::AbortRecording();
    SharedObject::EndAllCopies();
    StateStream::Instance()->Forget();
    GetComponent<PUNResourceTracker>()->ForgetRequests();
}

void NetworkGameManager::OnSyncClient(int currentWaveIdx, int lastWaveIdx) {
    if (NetworkState() != InGameNetworkState::ConnectedAndSyncing) return;
    NetworkState() = InGameNetworkState::ConnectedAndReady;
    SpawnManager::Instance()->SyncWaveListAfterReconnection(lastWaveIdx);
    if (currentWaveIdx != SpawnManager::GetCurrentWaveIndex())
        SpawnManager::Instance()->SyncCurrentWaveAfterReconnection(currentWaveIdx);
    startGameAfterDisconnection.ToOthers(*this);
}
