#pragma once

#include "game/social/friends/NbChatClient.h"
#include "game/social/friends/NbFriendInfo.h"
#include "game/social/names/NicknameController.h"

#include <set>

/// The player's friends, and the requests in both directions. It polls the cloud in the menu as in a match.
///
/// Two players are friends once each has asked the other; each game finds that out for itself and keeps it in its
/// record. Rejecting, withdrawing and removing are one and the same message. The record changes only after the cloud
/// has answered, and a row is deleted only after what it told is on the disk: so a tap that was interrupted can always
/// be repeated.
class NbPhotonFriends : public Singleton<NbPhotonFriends> {
public:
    static constexpr double secondsBetweenPolls = 15, secondsBetweenPollsOnPage = 2, secondsBetweenOnlineTimes = 15;

    enum class NbAddFriendStatus {
        Success,
        AlreadyFriend,
        AlreadyPending,
        NotExist,
        Yourself,
        UnknownError,
        NoConnection
    };
    /// With the other player's profile for the first three, else with none.
    using Asked = std::function<void(NbAddFriendStatus, const PublicProfile*)>;

    /// The record is loaded, and no download is about to replace it.
    static bool IsRecordSettled();
    /// That, and there is a server on which friends can meet.
    static bool IsReady();

    // ------------------------------------------------ the list

    /// Friends who are online, the other friends, those who have asked, those who were asked. Somebody whose profile
    /// isn't to be found is left out.
    const std::vector<NbFriendInfo>& Everybody() const { return everybody; }
    /// Valid until the list changes. None for somebody who isn't in it.
    const NbFriendInfo* GetFriend(const std::string& id) const;
    int Count(NbFriendInfo::PendingStatus status) const;

    enum class Connection { Unknown, Reached, Lost };
    /// As the last poll found it.
    Connection GetConnection() const { return connection; }
    /// The list or the connection is another now.
    inline static engine::Event<> OnChanged;

    /// Polls now, or as soon as the poll that is under way has ended.
    void ResolveFriendRequestsAndUpdateDisplay() { nextPollTime = 0; }
    /// While it is open the polls are frequent. Opening it reads all profiles anew.
    void SetPageOpen(bool isOpen);
    bool IsPageOpen() const { return isPageOpen; }

    // ------------------------------------------------ what the player does

    void SendFriendRequest(const std::string& nickname, Asked done);
    /// By id, for names change hands.
    void AcceptFriend(const std::string& id, Asked done);
    /// Rejects or withdraws a request, or ends a friendship. Without the server nothing changes.
    void DeleteFriendBackend(const std::string& id, std::function<void(bool isDeleted)> done = {});
    void DeleteAllFriends();

    NbChatClient& ChatClient() { return *chatClient; }
    /// Invites a friend into the room that the player waits in. It is withdrawn when he leaves that room alone.
    void SendInvite(const std::string& id, const FriendInvite& invite, std::function<void(bool isSent)> done);

    void OnCreate() override;
    void OnUpdate() override;
    void OnAppQuit() override { WithdrawInvite(); }

private:
    void StartAfresh();
    /// Wraps a callback, so that it is dropped when the record has become another player's meanwhile.
    template <class Callback> auto WhileSamePlayer(Callback callback);

    void Poll();
    void TakeMailbox(const SocialController::Mailbox& mailbox);
    void WriteRequest(const PublicProfile& profile, bool isAnswer, Asked done);
    void RepeatRequests();
    void WatchInvite();
    void WithdrawInvite();

    void AskForProfile(const std::string& id);
    void ReadProfilesAnew();
    void UpdateFriendTrophyCount(const std::string& id, int trophies);
    void RebuildList();

    std::string playerId;
    std::unique_ptr<NbChatClient> chatClient;
    std::map<std::string, NicknameController::Profile> profiles;
    std::set<std::string> askedProfiles; ///< Also those that weren't found: they aren't asked for with every poll.
    std::map<std::string, std::int64_t> incomingRequests;
    std::vector<NbFriendInfo> everybody;
    std::string invitedFriend;

    Connection connection = Connection::Unknown;
    double nextPollTime = 0, nextOnlineTime = 0;
    bool isPolling = false, isPageOpen = false, isListStale = false;
};
