#include "game/social/friends/screens/FriendMatches.h"

#include "game/battle/match/stakes/CoopEntries.h"
#include "game/multiplayer/lobby/CloudRegion.h"
#include "game/multiplayer/lobby/CustomMatchBackend.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/multiplayer/screens/CanvasFindingOpponent.h"
#include "game/persistence/record/UserData.h"
#include "game/social/friends/NbPhotonFriends.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/Ticker.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/realtime/RoomClient.h"

using RoomError = CustomMatchBackend::CustomMatchError;

namespace {

CanvasFindingOpponent* WaitWindow() { return engine::SceneManager::FindFirst<CanvasFindingOpponent>(); }

/// Returns nullptr if no match with this friend can start now, and tells the player why if that helps.
const NbFriendInfo* PartnerFor(const std::string& friendId, MatchType type) {
    if (WaitWindow() != nullptr) return nullptr;
    const NbFriendInfo* partner = NbPhotonFriends::Instance()->GetFriend(friendId);
    if (partner == nullptr || !NbPhotonFriends::IsReady()) ToasterManager::Toast("txtFriendsNotReady");
    else if (type == MatchType::MultiplayerCoop && CoopEntries::Count() < 1)
        ToasterManager::Toast("txtNoCoopGamesLeft");
    else return partner;
    return nullptr;
}

/// Called when the invitation to this room has been sent, or has failed. By then, the player may have left the room,
/// and may be waiting for somebody else.
void GiveUpUnlessSent(const std::string& room, bool isSent) {
    const auto* current = services::realtime::RoomClient::Instance().CurrentRoom();
    if (isSent || current == nullptr || current->name != room) return;
    if (CanvasFindingOpponent* window = WaitWindow()) window->CancelMatchmaking();
    Ticker::Show("txtInviteNotSent", 4); // a toast would disappear with the menu, which is reloaded
}

void Tell(RoomError error) { ToasterManager::Toast(CustomMatchBackend::GetToastMessage(error, true)); }

std::string OwnRegion() { return CloudRegion::GetPunRegionName(UserData::Instance()->LastConnectedRegion()); }

void Join(const FriendInvite& invite, const std::function<void()>& onUsed) {
    const auto onFailure = [onUsed](RoomError error) {
        Tell(error);
        onUsed();
    };
    const auto onJoined = [onUsed](const std::string&) { onUsed(); };
    CustomMatchBackend::JoinRoom(invite.roomCode, {invite.matchType, true, onJoined, onFailure});
}

} // namespace

bool FriendMatches::InviteToMode(const std::string& friendId, MatchType type) {
    const NbFriendInfo* partner = PartnerFor(friendId, type);
    if (partner == nullptr) return false;
    const auto send = [friendId](const FriendInvite& invite) {
        NbPhotonFriends::Instance()->SendInvite(
            friendId, invite, [room = invite.roomCode](bool isSent) { GiveUpUnlessSent(room, isSent); });
    };
    Create(type, send, {friendId, partner->Profile.Nickname});
    return true;
}

void FriendMatches::JoinModeFromFriendInvite(const std::string& friendId, MatchType type) {
    // The waiting window only opens when the room has been found, so ignore further taps for a second.
    constexpr double secondsBetweenTries = 1;
    static double nextTry = 0;
    const NbFriendInfo* partner = engine::Time::Real() >= nextTry ? PartnerFor(friendId, type) : nullptr;
    if (partner == nullptr) return;
    nextTry = engine::Time::Real() + secondsBetweenTries;

    const auto invite = NbPhotonFriends::Instance()->ChatClient().GetLatestInvite(friendId, type);
    if (!invite)
        return ToasterManager::Toast({"txtInviteCancelled", {TextStyles::UsernameInText(partner->Profile.Nickname)}});
    Accept(*invite, [inviter = partner->Profile, type, used = invite->roomCode] {
        NbChatClient& chat = NbPhotonFriends::Instance()->ChatClient();
        const auto latest = chat.GetLatestInvite(inviter.PhotonUserId, type);
        if (!latest || latest->roomCode != used) return; // a newer invitation must stay
        chat.SaveAndDisplayMessage(inviter.PhotonUserId, {inviter, FriendInvite::cancelMessage});
    });
}

void FriendMatches::Create(MatchType type, std::function<void(const FriendInvite&)> send, const Guest& guest) {
    const auto onCreated = [type, send](const std::string& code) { send({type, code, OwnRegion()}); };
    CustomMatchBackend::CreatePhotonRoom({type, true, onCreated, Tell, guest.id, guest.name});
}

void FriendMatches::Accept(const FriendInvite& invite, std::function<void()> onUsed) {
    if (invite.region == OwnRegion()) return Join(invite, onUsed);
    // `ChangeRegion` would save an unknown region as the preferred one.
    if (!CloudRegion::IsKnown(invite.region)) {
        Tell(RoomError::RoomNotFound);
        return onUsed();
    }
    const auto change = [invite, onUsed] {
        NbPhotonManager::ChangeRegion(invite.region);
        ToasterManager::Toast("txtSwitchingRegions");
        Join(invite, onUsed);
    };
    StandardUIController::ShowGenericPopup(
        {.title = "txtRegionChangeTitle",
         .messages = {{LocText("txtRegionChangeMsg", {CloudRegion::GetNameForRegionCode(invite.region).Get()})}},
         .okText = "txtYes",
         .cancelText = "txtNo",
         .onOk = change,
         .onCancel = [] { ToasterManager::Toast("txtCancelledRegionChange"); }});
}
