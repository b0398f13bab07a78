#include "game/multiplayer/match/NetworkPauseManager.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/NetworkInfo.h"
#include "game/core/utilities/WaitAtMost.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/multiplayer/match/MatchInterruptions.h"
#include "game/multiplayer/match/NetworkGameManager.h"
#include "game/multiplayer/state/StateStream.h"
#include "services/realtime/RoomClient.h"

using services::realtime::RoomClient;
using namespace TDCore;

static const engine::Registered<NetworkPauseManager> registeredNetworkPauseManager;
static const RemoteCall<&NetworkPauseManager::HandleGamePauseEvent> guestPaused{NetworkGameEvent::GuestPaused,
                                                                                From::Anyone};

static constexpr float clockTimeoutSeconds = 2;

void NetworkPauseManager::OnAppPause(bool paused) {
    if (!GameController::CountsForPlayer() || std::exchange(isInBackground, paused) == paused) return;
    if (!paused) {
        SpawnManager::Instance()->ReturnToGame();
        if (!gamePaused) SendPauseEvent(false);
        StartRoutine(CatchUp());
        return;
    }
    MatchInterruptions::Instance()->RecordPauseTimestamp();
    if (NbGameManager::settings.pauseOnDisconnect) gamePaused = MatchInterruptions::Instance()->PauseGame();
    MakeOtherPlayerMaster();
    SendPauseEvent(true);
}

void NetworkPauseManager::OnAppFocus(bool focused) {
    // With `pauseOnDisconnect`, a player who returns has lost the match, however short the absence was.
    if (focused && std::exchange(gamePaused, false)) MatchInterruptions::Instance()->ForfeitGame(false);
}

engine::Routine NetworkPauseManager::CatchUp() {
    co_await WaitAtMost(clockTimeoutSeconds, &NetworkInfo::IsTimeKnown);
    MatchInterruptions::Instance()->CheckAICatchup();
}

void NetworkPauseManager::SendPauseEvent(bool paused) {
    RoomClient::Instance().SetOwnProperties({{services::realtime::inBackgroundKey, paused}});
    guestPaused.ToOthers(*this, paused, 0, RoomClient::Instance().nickname);
    RoomClient::Instance().Flush(); // the system may suspend the game before the end of this frame
}

void NetworkPauseManager::MakeOtherPlayerMaster() const {
    RoomClient& client = RoomClient::Instance();
    if (!client.IsMaster() || client.OtherPlayer() == nullptr || client.OtherPlayer()->IsInBackground()) return;
    StateStream::Instance()->Send();
    client.GiveMasterRoleTo(*client.OtherPlayer());
}

void NetworkPauseManager::HandleGamePauseEvent(const Sender& sender, bool paused, int, const std::string&) {
    if (sender.isLocal) return;
    if (paused) RoomClient::Instance().AskForMasterRole();
    else if (isInBackground) MakeOtherPlayerMaster();
    if (!paused || !NbGameManager::settings.pauseOnDisconnect) return;
    NetworkGameManager::Instance()->isOpponentBackgroundTimeExceeded = true;
    RoomClient::Instance().SetRoomOptions({.keepsSeats = false, .isOpen = false});
}
