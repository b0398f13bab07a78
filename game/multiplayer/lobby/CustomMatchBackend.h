#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/core/texts/LocText.h"

namespace services::realtime {
enum class RefusalCode;
struct ListedRoom;
} // namespace services::realtime

/// Rooms that two players find by a code of four letters. Nothing is at stake in them. Each request ends in one of its
/// two callbacks, when the service has answered; a new request takes the place of the last.
class CustomMatchBackend : public SceneSingleton<CustomMatchBackend> {
public:
    enum class CustomMatchError { NotConnected, RoomNotFound, RoomFull, NotInStandardMenu, WrongServer, TooManyTries };
    static LocText GetToastMessage(CustomMatchError error, bool isFriendInvite);

    static constexpr int codeLength = 4;

    struct Request {
        MatchType matchType = MatchType::Multiplayer;
        bool isFriendMatch = false;
        std::function<void(const std::string& roomCode)> onSuccess;
        std::function<void(CustomMatchError)> onFailure;
        std::string invitedId, invitedName; ///< Of the only player whom a new room admits, if there is one.
    };
    /// Opens the wait window at once, and a room with a code that is free.
    static void CreatePhotonRoom(Request request);
    /// Opens the wait window when the room is found.
    static void JoinRoom(const std::string& roomCode, Request request);
    /// Neither callback of the last request will be called.
    static void Cancel();

    /// Before the player's properties are published: whoever listens describes the match and opens the wait window.
    inline static engine::Event<MatchType> onRoomRequested;
    /// Before a request's own callback: nobody is waited for any more.
    inline static engine::Event<> onFailed;

    void OnCreate() override;

private:
    void Begin(Request newRequest, int tries, void (CustomMatchBackend::*firstStep)());
    void Create();
    void LookUp();
    void OnRoomList(const std::vector<services::realtime::ListedRoom>& rooms);
    void OnCreateRefused(services::realtime::RefusalCode refusal);
    void OnRefused(services::realtime::RefusalCode refusal);
    void Succeed();
    void Fail(CustomMatchError error);

    std::optional<Request> request;
    std::string roomCode;
    int triesLeft = 0;
};
