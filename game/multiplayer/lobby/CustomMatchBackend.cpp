#include "game/multiplayer/lobby/CustomMatchBackend.h"

#include "game/battle/match/GameController.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/multiplayer/lobby/PlayerProperties.h"
#include "game/multiplayer/lobby/RoomKeys.h"
#include "game/persistence/files/Crypto.h"
#include "services/realtime/RoomClient.h"
#include "services/realtime/protocol/Invitation.h"

using namespace services::realtime;
using namespace RoomKeys;

namespace {

const engine::Registered<CustomMatchBackend> registeredCustomMatchBackend;

constexpr int codeTries = 5, lookUpTries = 2;
constexpr double secondsBetweenLookUps = 0.5;

/// Doesn't use the game's random numbers, because two games that start in the same state must not draw the same code.
std::string RandomCode() {
    std::string code = Crypto::RandomBytes(CustomMatchBackend::codeLength);
    for (char& letter : code) letter = static_cast<char>('A' + static_cast<unsigned char>(letter) % 26);
    return code;
}

bool IsCode(std::string_view text) {
    return text.size() == CustomMatchBackend::codeLength &&
           std::ranges::all_of(text, [](char letter) { return letter >= 'A' && letter <= 'Z'; });
}

std::string CoopValue(MatchType type) { return type == MatchType::MultiplayerCoop ? "true" : "false"; }

void SetupCustomMatch(MatchType type) {
    CustomMatchBackend::onRoomRequested(type);
    PlayerProperties::Publish(GameController::match.player);
}

} // namespace

LocText CustomMatchBackend::GetToastMessage(CustomMatchError error, bool isFriendInvite) {
    switch (error) {
    case CustomMatchError::RoomFull: return "JoinFailRoomFull";
    case CustomMatchError::RoomNotFound: return isFriendInvite ? "JoinFailRoomNotFound" : "JoinFailRoomNotFound2";
    case CustomMatchError::NotConnected: return "JoinFailNotConnected";
    case CustomMatchError::WrongServer: return "JoinFailWrongServer";
    case CustomMatchError::TooManyTries: return "JoinFailTooManyTries";
    default: return "JoinFailDefault";
    }
}

void CustomMatchBackend::OnCreate() {
    SceneSingleton::OnCreate();
    RoomClient::Instance().onJoinedRoom.Subscribe(this, &CustomMatchBackend::Succeed);
    RoomClient::Instance().onRoomList.Subscribe(this, &CustomMatchBackend::OnRoomList);
    RoomClient::Instance().onCreateRefused.Subscribe(this, &CustomMatchBackend::OnCreateRefused);
    RoomClient::Instance().onJoinRefused.Subscribe(this, &CustomMatchBackend::OnRefused);
    RoomClient::Instance().onListRefused.Subscribe(this, &CustomMatchBackend::OnRefused);
    RoomClient::Instance().onDisconnected.Subscribe(this, [this](const std::string& cause) {
        Fail(cause == Connection::wrongServer ? CustomMatchError::WrongServer : CustomMatchError::NotConnected);
    });
}

void CustomMatchBackend::CreatePhotonRoom(Request request) {
    if (!Available()) return request.onFailure(CustomMatchError::NotInStandardMenu);
    CustomMatchBackend& backend = *Instance();
    SetupCustomMatch(request.matchType);
    backend.Begin(std::move(request), codeTries, &CustomMatchBackend::Create);
}

void CustomMatchBackend::JoinRoom(const std::string& roomCode, Request request) {
    if (!Available()) return request.onFailure(CustomMatchError::NotInStandardMenu);
    if (!IsCode(roomCode)) return request.onFailure(CustomMatchError::RoomNotFound);
    Instance()->roomCode = roomCode;
    Instance()->Begin(std::move(request), lookUpTries, &CustomMatchBackend::LookUp);
}

void CustomMatchBackend::Begin(Request newRequest, int tries, void (CustomMatchBackend::*firstStep)()) {
    StopRoutines();
    request = std::move(newRequest);
    triesLeft = tries;
    NbPhotonManager::ConnectToPhotonServer();
    NbPhotonManager::Instance()->WhenReady(this, [this, firstStep] { (this->*firstStep)(); });
}

void CustomMatchBackend::Cancel() {
    if (Available()) Instance()->request.reset();
}

void CustomMatchBackend::Create() {
    if (!request) return;
    roomCode = RandomCode();
    Properties properties{{CustomRoomNameKey, roomCode},
                          {IsFriendMatchKey, request->isFriendMatch},
                          {ArenaKey, std::string(CustomMatchArenaKey)},
                          {CoopKey, CoopValue(request->matchType)}};
    if (!request->invitedId.empty()) {
        properties[invitedPlayerKey] = request->invitedId;
        properties[InvitedNameKey] = request->invitedName;
    }
    RoomClient::Instance().CreateRoom(CustomGameLobbyName, roomCode, {}, properties,
                                      {CustomRoomNameKey, ArenaKey, CoopKey});
}

void CustomMatchBackend::OnCreateRefused(RefusalCode refusal) {
    if (refusal == RefusalCode::NameTaken && --triesLeft > 0) Create();
    else OnRefused(refusal);
}

void CustomMatchBackend::OnRefused(RefusalCode refusal) {
    switch (refusal) {
    case RefusalCode::NoSuchRoom: return Fail(CustomMatchError::RoomNotFound);
    case RefusalCode::RoomFull:
    case RefusalCode::AlreadyActive: return Fail(CustomMatchError::RoomFull);
    case RefusalCode::TooManyRequests: return Fail(CustomMatchError::TooManyTries);
    default: return Fail(CustomMatchError::NotConnected);
    }
}

void CustomMatchBackend::LookUp() {
    if (!request) return;
    RoomClient::Instance().ListRooms(
        CustomGameLobbyName,
        fmt::format("{} = '{}' AND {} = '{}'", CustomRoomNameKey, roomCode, CoopKey, CoopValue(request->matchType)));
}

void CustomMatchBackend::OnRoomList(const std::vector<ListedRoom>& rooms) {
    if (!request || !NbPhotonManager::IsReadyToCreateRoom()) return;
    const auto room = std::ranges::find(rooms, roomCode, &ListedRoom::name);
    if (room == rooms.end()) {
        if (--triesLeft > 0) CallLater(secondsBetweenLookUps, &CustomMatchBackend::LookUp);
        else Fail(CustomMatchError::RoomNotFound);
        return;
    }
    if (room->playerCount >= room->maxPlayers) return Fail(CustomMatchError::RoomFull);
    SetupCustomMatch(request->matchType);
    RoomClient::Instance().JoinRoom(roomCode);
}

void CustomMatchBackend::Succeed() {
    const auto ended = std::exchange(request, std::nullopt);
    if (ended && ended->onSuccess) ended->onSuccess(roomCode);
}

void CustomMatchBackend::Fail(CustomMatchError error) {
    const auto ended = std::exchange(request, std::nullopt);
    if (!ended) return;
    onFailed();
    ended->onFailure(error);
}
