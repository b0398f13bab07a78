#include "game/multiplayer/lobby/NbPhotonManager.h"

#include "game/core/NbGameManager.h"
#include "game/multiplayer/lobby/CloudRegion.h"
#include "game/multiplayer/lobby/RoomKeys.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "services/realtime/RoomClient.h"

using namespace services::realtime;

static const engine::Registered<NbPhotonManager> registeredNbPhotonManager;

void NbPhotonManager::OnCreate() {
    Singleton::OnCreate();
    RoomClient::Instance().onConnected.Subscribe(this, &NbPhotonManager::OnConnected);
    RoomClient::Instance().onDisconnected.Subscribe(this, &NbPhotonManager::OnDisconnected);
    SavedProgress::OnReplaced.Subscribe(this, [] { // the connection still identifies the previous player
        if (RoomClient::Instance().GetState() == RoomClient::State::Disconnected) return;
        RoomClient::Instance().Disconnect();
        ConnectToPhotonServer();
    });
}

void NbPhotonManager::ConnectToPhotonServer() {
    if (RoomClient::Instance().GetState() != RoomClient::State::Disconnected || !UserData::Available()) return;
    UserData& user = *UserData::Instance();
    RoomClient::Instance().Connect(
        {CloudRegion::AddressOf(user.RegionPref()), NbGameManager::AppVersion, user.RealtimeSecret()});
}

void NbPhotonManager::ChangeRegion(const std::string& regionCode) {
    if (regionCode == UserData::Instance()->RegionPref()) return;
    UserData::Instance()->SetRegionPref(regionCode);
    RoomClient::Instance().Disconnect();
    ConnectToPhotonServer();
}

void NbPhotonManager::ResetPhotonToJoinedStatus() {
    photonReadyCallbacks.reset();
    RoomClient::Instance().LeaveRoom();
    RoomClient::Instance().ownProperties.clear();
    ConnectToPhotonServer();
}

void NbPhotonManager::OnConnected() {
    engine::Log::Info("Connected to master server");
    if (UserData::Available()) UserData::Instance()->SetLastConnectedRegion(RoomClient::Instance().Region());
}

void NbPhotonManager::OnDisconnected(const std::string& cause) {
    // A search then ends with a bot and without a message, so the log has to mention a mistyped address.
    if (cause == Connection::wrongServer) engine::Log::Warning("No connection to the room service: {}", cause);
    else engine::Log::Info("No connection to the room service: {}", cause);
}

bool NbPhotonManager::IsReadyToCreateRoom() { return RoomClient::Instance().GetState() == RoomClient::State::InLobby; }

void NbPhotonManager::WhenReady(engine::Component* owner, std::function<void()> action) {
    if (photonReadyCallbacks) photonReadyCallbacks->Unsubscribe(owner);
    if (IsReadyToCreateRoom()) return action();
    if (!photonReadyCallbacks) photonReadyCallbacks = std::make_unique<engine::Event<>>();
    photonReadyCallbacks->Subscribe(owner, std::move(action));
}

void NbPhotonManager::OnUpdate() {
    if (!photonReadyCallbacks || !IsReadyToCreateRoom()) return;
    const auto due = std::move(photonReadyCallbacks); // moved, so that these callbacks can add others
    (*due)();
}

void NbPhotonManager::OnAppPause(bool paused) {
    if (!paused) ConnectToPhotonServer();
}

void NbPhotonManager::OnAppQuit() { OnDestroy(); }

void NbPhotonManager::OnDestroy() {
    RoomClient::Instance().LeaveRoom();
    RoomClient::Instance().Disconnect();
}

NbPhotonManager::CustomMatchStatus NbPhotonManager::GetCustomMatchStatus() {
    const RoomState* room = RoomClient::Instance().CurrentRoom();
    if (room == nullptr || !room->properties.contains(RoomKeys::CustomRoomNameKey))
        return CustomMatchStatus::NotCustomMatch;
    const bool isOfFriends =
        ValueOr<std::string>(room->properties, RoomKeys::ArenaKey, "") == RoomKeys::CustomMatchArenaKey &&
        ValueOr(room->properties, RoomKeys::IsFriendMatchKey, false);
    return isOfFriends ? CustomMatchStatus::CustomMatchViaFriend : CustomMatchStatus::CustomMatchViaCode;
}
