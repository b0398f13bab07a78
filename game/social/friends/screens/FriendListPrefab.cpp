#include "game/social/friends/screens/FriendListPrefab.h"

#include "engine/ui/widgets/TextInput.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/social/friends/FriendReports.h"
#include "game/social/friends/NbPhotonFriends.h"
#include "game/social/friends/screens/FriendNbButton.h"
#include "game/social/friends/screens/FriendNews.h"
#include "game/social/friends/screens/FriendPrefab.h"
#include "game/social/names/NameChoice.h"
#include "game/social/referrals/DynamicLinks.h"
#include "game/ui/kit/ListState.h"
#include "game/ui/notices/ToasterManager.h"

static const engine::Registered<FriendListPrefab> registeredFriendListPrefab;

void FriendListPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("friendPrefab", friendPrefab)("scrollSnapContent", scrollSnapContent)("friendNick", friendNick);
    f("listState", listState).Method("SendFriendRequest", this, &FriendListPrefab::SendFriendRequest);
}

void FriendListPrefab::OnCreate() {
    NbPhotonFriends::OnChanged.Subscribe(this, [this] { isStale = true; });
    friendNick->onSubmitted.Subscribe(this, [this](const std::string&) { SendFriendRequest(); });
    listState->onRetry.Subscribe(this, [] { NbPhotonFriends::Instance()->ResolveFriendRequestsAndUpdateDisplay(); });
}

/// Only updates while the page is open, since a hundred rows would slow down every return to the menu.
void FriendListPrefab::OnLateUpdate() {
    const bool isChoicePending = SavedProgress::IsChoicePending();
    isStale |= std::exchange(awaitedChoice, isChoicePending) != isChoicePending;
    if (!isStale || !NbPhotonFriends::Instance()->IsPageOpen() || FriendNbButton::FriendButtonDown()) return;
    isStale = false;
    DisplayFriends();
    FriendNews::MarkAsSeen();
}

void FriendListPrefab::DisplayFriends() {
    const NbPhotonFriends& friends = *NbPhotonFriends::Instance();
    const std::size_t count = std::min(friends.Everybody().size(), MaxFriends + 1);
    while (rows.size() < count)
        rows.emplace_back(engine::Instantiate(*friendPrefab, scrollSnapContent.Get())->GetComponent<FriendPrefab>());
    for (std::size_t i = 0; i < rows.size(); ++i) {
        rows[i]->object->SetActive(i < count);
        if (i < count) rows[i]->Display(friends.Everybody()[i]);
    }

    using enum NbPhotonFriends::Connection;
    const bool hidesFriends = awaitedChoice && !UserData::Instance()->userDataInfo.friends.friendPhotonIDs.empty();
    if (count > 0) listState->Hide();
    else if (friends.GetConnection() == Unknown || hidesFriends) listState->ShowLoading();
    else if (friends.GetConnection() == Lost) listState->ShowOffline();
    else listState->ShowEmpty("txtNoFriendsYet");
}

void FriendListPrefab::SendFriendRequest() {
    if (isAsking) return;
    if (DynamicLinks::Instance()->TakePasted(friendNick->Text())) return friendNick->SetText("");
    const std::string name = NameChoice::Clean(friendNick->Text());
    if (name.empty()) return ToasterManager::Toast("txtEnterFriendName");

    isAsking = true;
    using Status = NbPhotonFriends::NbAddFriendStatus;
    NbPhotonFriends::Instance()->SendFriendRequest(
        name, [list = engine::Ref(this), name](Status status, const PublicProfile* profile) {
            if (status == Status::Success) Report::FriendAction("send_request", name);
            ToasterManager::Toast(FriendNews::TextOf(status, profile != nullptr ? profile->Nickname : name));
            if (!list) return;
            list->isAsking = false;
            if (status == Status::Success) list->friendNick->SetText("");
        });
}
