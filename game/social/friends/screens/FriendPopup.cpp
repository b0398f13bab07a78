#include "game/social/friends/screens/FriendPopup.h"

#include "engine/text/Look.h"
#include "game/core/texts/AmountText.h"
#include "game/cosmetics/screens/AvatarPrefab.h"
#include "game/social/friends/FriendReports.h"
#include "game/social/friends/screens/FriendMatches.h"
#include "game/social/friends/screens/FriendNews.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

const engine::Registered<FriendPopup> registeredFriendPopup;

const char* NameOfEnding(const NbFriendInfo& other) {
    if (other.IsFriend()) return "txtRemoveFriend";
    return other.status == NbFriendInfo::PendingStatus::IncomingPending ? "txtRejectRequest" : "txtCancelRequest";
}

void EndRelation(const NbFriendInfo& other) {
    NbPhotonFriends::Instance()->DeleteFriendBackend(other.PhotonId(), [other](bool isDeleted) {
        if (!isDeleted) return ToasterManager::Toast("txtFriendsNoConnection");
        Report::FriendAction(other.IsFriend() ? "delete_friend" : "reject_request", other.Profile.Nickname);
        ToasterManager::Toast({other.IsFriend() ? "txtRemovedFriend" : "txtRemovedRequest",
                               {TextStyles::UsernameInText(other.Profile.Nickname)}});
    });
}

} // namespace

void FriendPopup::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("AcceptFriend", this, &FriendPopup::AcceptFriend).Method("RemoveFriend", this, &FriendPopup::RemoveFriend);
    f.Method("InviteToMode", this, &FriendPopup::InviteToMode).Method("Join", this, &FriendPopup::Join);
    f.Method("TellWhyDisabled", this, &FriendPopup::TellWhyDisabled);
}

void FriendPopup::ShowPopupFor(const std::string& id) {
    if (engine::SceneManager::FindFirst<FriendPopup>() != nullptr) return;
    auto* popup = StandardUIController::Instance()->OpenWindow("social/FriendPopup")->GetComponent<FriendPopup>();
    popup->friendId = id;
    NbPhotonFriends::OnChanged.Subscribe(popup, &FriendPopup::UpdateDisplay);
    popup->UpdateDisplay();
}

NbWindow& FriendPopup::Window() const { return *GetComponent<NbWindow>(); }
const NbFriendInfo* FriendPopup::Shown() const { return NbPhotonFriends::Instance()->GetFriend(friendId); }

void FriendPopup::UpdateDisplay() {
    const NbFriendInfo* info = Shown();
    if (info == nullptr) return Window().FinishClose();

    const Parts parts(*Window().windowRect);
    TextStyles::ShowUsername(parts.Get<LocalizedTMPro>("Name"), info->Profile.Nickname, false);
    parts.Text("Status", info->GetAddStatusText());
    parts.Get<LocalizedTMPro>("Status").color = engine::Look::ColorNamed(info->isOnline ? "successLight" : "textSoft");
    parts.Text("Trophies/Amount", LocText::Final(info->IsFriend() ? GroupedText(info->Profile.Trophies) : "???"));
    parts["Stranger"].SetActive(!info->IsFriend());
    parts["Avatar"].SetActive(info->IsFriend());
    parts.Get<AvatarPrefab>("Avatar").Init(info->Profile.AvatarId, {.trophies = std::max(info->Profile.Trophies, 0)});

    const bool hasAsked = info->status == NbFriendInfo::PendingStatus::IncomingPending;
    parts["Answers/Accept"].SetActive(hasAsked);
    parts.Text("Answers/Remove/Label", NameOfEnding(*info));
    using enum ButtonState;
    SetButton(info->hasCoopInvite ? JoinCoop : info->hasPvPInvite ? JoinPvp : info->isOnline ? Invite : Disabled);
}

void FriendPopup::SetButton(ButtonState state) {
    for (engine::SceneObject* buttons : Parts(*Window().windowRect)["Matches"].Children())
        buttons->SetActive(buttons->name == engine::NameOf(state));
}

void FriendPopup::TellWhyDisabled() {
    if (const NbFriendInfo* info = Shown())
        ToasterManager::Toast({info->IsFriend() ? "txtFriendIsOffline" : "txtNotFriendsYet",
                               {TextStyles::UsernameInText(info->Profile.Nickname)}});
}

void FriendPopup::AcceptFriend() {
    if (Shown() == nullptr || std::exchange(isAccepting, true)) return;
    Accept(*Shown(), [popup = engine::Ref(this)] {
        if (popup) popup->Window().CloseWindow();
    });
}

void FriendPopup::Accept(const NbFriendInfo& asker, std::function<void()> done) {
    using Status = NbPhotonFriends::NbAddFriendStatus;
    NbPhotonFriends::Instance()->AcceptFriend(
        asker.PhotonId(), [done = std::move(done), name = asker.Profile.Nickname](Status status, const PublicProfile*) {
            done();
            // The second click of a double click accepts the same request again.
            if (status == Status::AlreadyFriend || status == Status::AlreadyPending) return;
            if (status != Status::Success) return ToasterManager::Toast(FriendNews::TextOf(status, name));
            Report::FriendAction("accept_request", name);
            ToasterManager::Toast({"FriendAccept", {TextStyles::UsernameInText(name)}});
        });
}

void FriendPopup::RemoveFriend() {
    const NbFriendInfo* info = Shown();
    if (info == nullptr) return;
    const LocText question(info->IsFriend() ? "msgRemoveFriend" : "msgRemoveRequest",
                           {TextStyles::UsernameInText(info->Profile.Nickname)});
    StandardUIController::ShowGenericPopup({.title = NameOfEnding(*info),
                                            .messages = {{question}},
                                            .okText = "txtSurrenderPopupOkBtn",
                                            .cancelText = "txtSurrenderPopupCancelBtn",
                                            .onCancel = [other = *info] { EndRelation(other); },
                                            .callCancelOnTapOff = false});
}

void FriendPopup::InviteToMode(MatchType type) {
    if (FriendMatches::InviteToMode(friendId, type)) Window().FinishClose();
}

void FriendPopup::Join(MatchType type) {
    FriendMatches::JoinModeFromFriendInvite(friendId, type);
    Window().CloseWindow();
}
