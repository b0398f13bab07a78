#include "game/social/friends/NbPhotonFriends.h"

#include "engine/core/Text.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/social/names/NameChoice.h"
#include "services/cloud/CloudApp.h"
#include "services/push/PushMessages.h"
#include "services/realtime/RoomClient.h"

namespace {

using Written = services::Answer<services::Nothing>;
using AddStatus = NbPhotonFriends::NbAddFriendStatus;
using PendingStatus = NbFriendInfo::PendingStatus;

FriendFields& Relations() { return UserData::Instance()->userDataInfo.friends; }
bool IsAmong(const std::vector<std::string>& ids, const std::string& id) { return std::ranges::count(ids, id) > 0; }

/// Removes the player from the friends and the sent requests. Returns whether they were in either list.
bool ForgetRelation(const std::string& id) {
    Relations().outgoingBotFriendRequestPhotonIdToPp.erase(id);
    return std::erase(Relations().friendPhotonIDs, id) + std::erase(Relations().outgoingFriendRequests, id) > 0;
}

/// Removes empty and duplicate ids, and requests to players who are already friends. Returns whether it removed any.
bool TidyRelations() {
    std::set<std::string> seen{""};
    const auto isSurplus = [&](const std::string& id) { return !seen.insert(id).second; };
    const std::size_t surplusFriends = std::erase_if(Relations().friendPhotonIDs, isSurplus);
    return surplusFriends + std::erase_if(Relations().outgoingFriendRequests, isSurplus) > 0;
}

void BeginFriends() { NbPhotonFriends::Instance(); }
const engine::PermanentSubscription friendsBeginWithTheRecord(UserData::OnFinishedLoading, &BeginFriends);

} // namespace

template <class Callback> auto NbPhotonFriends::WhileSamePlayer(Callback callback) {
    return [self = engine::Ref(this), id = playerId, callback = std::move(callback)](const auto&... answer) {
        if (self && UserData::Available() && UserData::Instance()->PhotonUserID() == id) callback(answer...);
    };
}

bool NbPhotonFriends::IsRecordSettled() {
    return UserData::FinishedLoading() && !(NicknameController::mustWait && NicknameController::mustWait());
}

bool NbPhotonFriends::IsReady() {
    return IsRecordSettled() && services::CloudApp::Instance().IsInitialized() && !services::CloudApp::IsLocalOnly();
}

void NbPhotonFriends::OnCreate() {
    Singleton::OnCreate();
    StartAfresh();
    SavedProgress::OnReplaced.Subscribe(this, &NbPhotonFriends::StartAfresh);
    NicknameController::OnFriendTrophyCount.Subscribe(this, &NbPhotonFriends::UpdateFriendTrophyCount);
    NameChoice::OnUsernameSet.Subscribe(this, [this](const std::string&, const std::string&) { RepeatRequests(); });
    services::CloudApp::Instance().onConnected.Subscribe(this, [this] {
        nextOnlineTime = 0;
        ReadProfilesAnew();
    });
    // A notification usually means that a request or an invitation has arrived.
    services::PushMessages::Instance().onMessage.Subscribe(
        this, [this](const services::PushMessages::Message&) { ResolveFriendRequestsAndUpdateDisplay(); });
}

void NbPhotonFriends::StartAfresh() {
    chatClient = std::make_unique<NbChatClient>();
    chatClient->onChanged.Subscribe(this, [this] { isListStale = true; });
    profiles.clear();
    askedProfiles.clear();
    incomingRequests.clear();
    invitedFriend.clear();
    connection = Connection::Unknown;
    nextPollTime = nextOnlineTime = 0;
    isPolling = false;
    everybody.clear();
    OnChanged();
}

void NbPhotonFriends::OnUpdate() {
    const double now = engine::Time::Real();
    const bool isPollDue = !isPolling && now >= nextPollTime;
    if (!UserData::FinishedLoading()) return;
    if (!playerId.empty() && playerId != UserData::Instance()->PhotonUserID()) {
        playerId.clear();
        StartAfresh();
    }
    WatchInvite();
    if (!isPollDue && !isListStale && now < nextOnlineTime) return;
    if (!IsReady()) {
        nextPollTime = nextOnlineTime = now + 1;
        isListStale = false;
        return;
    }
    playerId = UserData::Instance()->PhotonUserID();
    if (now >= nextOnlineTime) {
        nextOnlineTime = now + secondsBetweenOnlineTimes;
        NbChatClient::UpdateOnlineTime();
    }
    if (isPollDue) Poll();
    if (std::exchange(isListStale, false)) RebuildList();
}

void NbPhotonFriends::SetPageOpen(bool isOpen) {
    if (std::exchange(isPageOpen, isOpen) != isOpen && isOpen) ReadProfilesAnew();
}

// ---------------------------------------------------------------- the poll

void NbPhotonFriends::Poll() {
    isPolling = true;
    nextPollTime = engine::Time::Real() + (isPageOpen ? secondsBetweenPollsOnPage : secondsBetweenPolls);
    SocialController::ReadMailbox(WhileSamePlayer([this](const services::Answer<SocialController::Mailbox>& mailbox) {
        isPolling = false;
        isListStale = true; // friends go offline without a message
        if (mailbox && IsRecordSettled()) TakeMailbox(*mailbox.value);
        const Connection found = mailbox ? Connection::Reached : Connection::Lost;
        if (std::exchange(connection, found) != found) OnChanged();
    }));
}

void NbPhotonFriends::TakeMailbox(const SocialController::Mailbox& mailbox) {
    FriendFields& relations = Relations();
    bool hasChanged = false;

    // Players who end a relationship also delete their own request. So if a player has sent both a rejection and a
    // request, the request is newer, and is handled below.
    for (const std::string& remover : mailbox.rejectedRequests) {
        if (!ForgetRelation(remover)) continue;
        SocialController::ClearFriendRequest(playerId, remover);
        hasChanged = true;
    }

    std::vector<std::string> answered;
    const auto before = std::exchange(incomingRequests, {});
    for (const auto& [requester, ticks] : mailbox.friendRequests) {
        const bool isConfirmation = ticks == SocialController::confirmation;
        // A friend who asks again has lost the friendship, for example by choosing older progress.
        if (IsAmong(relations.friendPhotonIDs, requester) && !isConfirmation)
            SocialController::ConfirmFriendship(requester);
        if (std::erase(relations.outgoingFriendRequests, requester) > 0) {
            relations.friendPhotonIDs.push_back(requester);
            askedProfiles.erase(requester);
            hasChanged = true;
            // The player's own request is gone if they withdrew it, and closed the game before that was stored.
            if (!isConfirmation) SocialController::SetFriendRequestOnFirebase(requester, true, [](const Written&) {});
        }
        if (requester == playerId || isConfirmation || IsAmong(relations.friendPhotonIDs, requester)) {
            answered.push_back(requester);
            continue;
        }
        incomingRequests[requester] = ticks;
        // Load the profile again if the request is new or was repeated, as guests do once they have a name.
        if (const auto known = before.find(requester); known == before.end() || known->second != ticks)
            askedProfiles.erase(requester);
    }

    hasChanged |= TidyRelations();
    if (hasChanged) UserData::Instance()->SaveUserData(true);
    chatClient->UpdateOnlineFriends(relations.friendPhotonIDs);
    chatClient->CheckMessages(mailbox.incomingMessages);
    SocialController::ClearMessages(mailbox.spentRows);

    if ((answered.empty() && mailbox.rejectedRequests.empty()) || !PendingSaves::Finish()) return;
    SocialController::ClearRejectedRequests(mailbox.rejectedRequests);
    for (const std::string& requester : answered) SocialController::ClearFriendRequest(requester, playerId);
}

// ---------------------------------------------------------------- the list

void NbPhotonFriends::AskForProfile(const std::string& id) {
    if (!askedProfiles.insert(id).second) return;
    const auto onFound = [this, id](const NicknameController::Profile& profile) {
        if (profile == nullptr) return; // keep the known profile, because the server may just be unreachable
        profiles[id] = profile;
        isListStale = true;
    };
    NicknameController::Instance()->GetPublicProfileFromPhotonID(id, WhileSamePlayer(onFound), true);
}

void NbPhotonFriends::ReadProfilesAnew() {
    askedProfiles.clear();
    isListStale = true;
    ResolveFriendRequestsAndUpdateDisplay();
}

/// If a friend's trophies have changed, requests the whole profile, because other parts of it may have changed, too.
void NbPhotonFriends::UpdateFriendTrophyCount(const std::string& id, int trophies) {
    if (const NbFriendInfo* shown = GetFriend(id); shown != nullptr && shown->Profile.Trophies != trophies)
        askedProfiles.erase(id);
    isListStale = true;
}

void NbPhotonFriends::RebuildList() {
    std::vector<NbFriendInfo> list;
    const auto add = [&](const std::string& id, PendingStatus status) {
        AskForProfile(id);
        const auto found = profiles.find(id);
        if (found == profiles.end() || found->second->Nickname.empty()) return;
        NbFriendInfo& info = list.emplace_back(*found->second, status);
        if (!info.IsFriend()) return;
        NicknameController::Instance()->SubscribeToTrophyUpdates(info.Profile);
        info.isOnline = chatClient->IsOnline(id);
        info.hasPvPInvite = info.isOnline && chatClient->GetLatestInvite(id, MatchType::Multiplayer);
        info.hasCoopInvite = info.isOnline && chatClient->GetLatestInvite(id, MatchType::MultiplayerCoop);
    };
    const FriendFields& relations = Relations();
    for (const std::string& id : relations.friendPhotonIDs) add(id, PendingStatus::Friends);
    for (const auto& [id, ticks] : incomingRequests)
        if (!IsAmong(relations.outgoingFriendRequests, id)) add(id, PendingStatus::IncomingPending);
    std::ranges::sort(list, {}, [](const NbFriendInfo& info) {
        return std::tuple(!info.IsFriend(), !info.isOnline, std::string_view(info.Profile.Nickname));
    });
    for (const std::string& id : relations.outgoingFriendRequests) add(id, PendingStatus::OutgoingPending);

    const bool hasChanged = list != everybody;
    everybody = std::move(list);
    if (hasChanged) OnChanged();
}

const NbFriendInfo* NbPhotonFriends::GetFriend(const std::string& id) const {
    const auto found = std::ranges::find(everybody, id, &NbFriendInfo::PhotonId);
    return found != everybody.end() ? &*found : nullptr;
}

int NbPhotonFriends::Count(PendingStatus status) const {
    return static_cast<int>(std::ranges::count(everybody, status, &NbFriendInfo::status));
}

// ---------------------------------------------------------------- requests

void NbPhotonFriends::SendFriendRequest(const std::string& nickname, Asked done) {
    if (engine::text::EqualsIgnoreCase(nickname, UserData::Instance()->Nickname()))
        return done(AddStatus::Yourself, nullptr);
    if (!IsReady() || playerId.empty()) return done(AddStatus::NoConnection, nullptr);
    const auto onFound = [this, done](const NicknameController::Profile& profile, UsernameFetchError error) {
        if (profile != nullptr) return WriteRequest(*profile, incomingRequests.contains(profile->PhotonUserId), done);
        if (error == UsernameFetchError::NoError || error == UsernameFetchError::ErrorUsernameNullOrEmpty)
            return done(AddStatus::NotExist, nullptr);
        done(services::CloudApp::IsConnected() ? AddStatus::UnknownError : AddStatus::NoConnection, nullptr);
    };
    NicknameController::Instance()->GetPublicProfileFromNickname(nickname, WhileSamePlayer(onFound));
}

void NbPhotonFriends::AcceptFriend(const std::string& id, Asked done) {
    const NbFriendInfo* requester = GetFriend(id);
    if (requester == nullptr) return done(AddStatus::NotExist, nullptr);
    if (!IsReady()) return done(AddStatus::NoConnection, nullptr);
    WriteRequest(requester->Profile, true, std::move(done));
}

void NbPhotonFriends::WriteRequest(const PublicProfile& profile, bool isAnswer, Asked done) {
    const std::string& id = profile.PhotonUserId;
    if (id == playerId) return done(AddStatus::Yourself, nullptr);
    const bool isFriend = IsAmong(Relations().friendPhotonIDs, id);
    if (isFriend || IsAmong(Relations().outgoingFriendRequests, id)) {
        // If one of the two has gone back to older progress, the other player may not know about it.
        SocialController::SetFriendRequestOnFirebase(id, true, [](const Written&) {});
        return done(isFriend ? AddStatus::AlreadyFriend : AddStatus::AlreadyPending, &profile);
    }

    const auto onWritten = [this, profile, isAnswer, done](const Written& written) {
        if (!written) {
            const bool isAway = written.failure == services::Failure::Unreachable;
            return done(isAway ? AddStatus::NoConnection : AddStatus::UnknownError, nullptr);
        }
        // If the player has tapped twice, the first tap's request may have been stored already.
        if (IsAmong(Relations().outgoingFriendRequests, profile.PhotonUserId))
            return done(AddStatus::AlreadyPending, &profile);
        Relations().outgoingFriendRequests.push_back(profile.PhotonUserId);
        UserData::Instance()->SaveUserData(true);
        if (isAnswer)
            SocialController::YeetNotificationToUser(profile, "AcceptFriendRequestTitle", "AcceptFriendRequestMsg");
        else SocialController::YeetNotificationToUser(profile, "SentFriendRequestTitle", "SentFriendRequestMsg");
        ResolveFriendRequestsAndUpdateDisplay();
        done(AddStatus::Success, &profile);
    };
    SocialController::SetFriendRequestOnFirebase(id, isAnswer, WhileSamePlayer(onWritten));
}

/// Repeats the player's requests once they have a name, because others can't see requests from players without one. The
/// requests' new times make the games of the others load the player's profile again.
void NbPhotonFriends::RepeatRequests() {
    if (!IsReady()) return;
    for (const std::string& id : Relations().outgoingFriendRequests)
        SocialController::SetFriendRequestOnFirebase(id, true, [](const Written&) {});
}

void NbPhotonFriends::DeleteFriendBackend(const std::string& id, std::function<void(bool)> done) {
    if (!done) done = [](bool) {};
    if (!IsReady() || playerId.empty()) return done(false);
    const auto onWritten = [this, id, done](const Written& written) {
        if (!written) return done(false);
        if (ForgetRelation(id)) UserData::Instance()->SaveUserData(true);
        incomingRequests.erase(id);
        chatClient->UpdateOnlineFriends(Relations().friendPhotonIDs);
        RebuildList();
        done(true);
    };
    SocialController::SetRejectedRequest(id, WhileSamePlayer(onWritten));
}

void NbPhotonFriends::DeleteAllFriends() {
    std::set<std::string> ids(Relations().friendPhotonIDs.begin(), Relations().friendPhotonIDs.end());
    ids.insert(Relations().outgoingFriendRequests.begin(), Relations().outgoingFriendRequests.end());
    for (const auto& [id, ticks] : incomingRequests) ids.insert(id);
    for (const std::string& id : ids) DeleteFriendBackend(id);
}

// ---------------------------------------------------------------- invitations

void NbPhotonFriends::SendInvite(const std::string& id, const FriendInvite& invite, std::function<void(bool)> done) {
    WithdrawInvite();
    invitedFriend = id;
    const char* title = invite.matchType == MatchType::MultiplayerCoop ? "MatchInviteCoop" : "MatchInvitePVP";
    const auto onSent = [this, id, title, done](bool isSent) {
        if (const NbFriendInfo* invited = GetFriend(id); isSent && invited != nullptr)
            SocialController::YeetNotificationToUser(invited->Profile, title, "MatchInviteCoopMsg");
        done(isSent);
    };
    chatClient->SendPrivateMessage(id, invite.ToMessage(), WhileSamePlayer(onSent));
}

void NbPhotonFriends::WatchInvite() {
    if (invitedFriend.empty()) return;
    const auto& client = services::realtime::RoomClient::Instance();
    if (!client.IsInRoom()) WithdrawInvite();
    else if (client.OtherPlayer() != nullptr) invitedFriend.clear();
}

void NbPhotonFriends::WithdrawInvite() {
    if (!invitedFriend.empty())
        chatClient->SendPrivateMessage(std::exchange(invitedFriend, {}), FriendInvite::cancelMessage, {});
}
