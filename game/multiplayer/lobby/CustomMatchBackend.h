#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/core/singletons/SceneSingleton.h"
#include "game/core/texts/LocText.h"

namespace services::realtime {
enum class RefusalCode;
struct ListedRoom;
} // namespace services::realtime

/// Rooms in which two players meet by a code of four letters. No coins or trophies are at stake in them. At most one of
/// a request's two callbacks is called.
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
        /// If set, only this player may join the new room.
        std::string invitedId, invitedName;
    };
    /// Opens the waiting window immediately, and then creates a room with an unused code.
    static void CreatePhotonRoom(Request request);
    /// Joins the room with this code. Opens the waiting window when the room has been found.
    static void JoinRoom(const std::string& roomCode, Request request);
    /// Cancels the current request. Neither of its callbacks will run.
    static void Cancel();

    /// Raised before the player's properties are published. Subscribers describe the match and open the waiting window.
    inline static engine::Event<MatchType> onRoomRequested;
    /// Raised when a request fails after it has begun, so that the waiting window closes.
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
