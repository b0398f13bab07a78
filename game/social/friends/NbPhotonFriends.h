#pragma once

#include "game/social/friends/NbChatClient.h"
#include "game/social/friends/NbFriendInfo.h"
#include "game/social/names/NicknameController.h"

#include <set>

/// The player's friends, and the requests in both directions. Polls the cloud in the menu and during matches.
///
/// Two players are friends when each has asked the other. Each game detects this on its own, and stores it in its
/// record. Rejecting a request, withdrawing it and removing a friend all send the same message. The record only changes
/// after the cloud has answered, and requests and rejections that a poll has found are only deleted once their effect
/// has been saved, so an interrupted action can always be repeated.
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
    /// For the first three results, the second argument is the other player's profile. Otherwise it is nullptr.
    using Asked = std::function<void(NbAddFriendStatus, const PublicProfile*)>;

    /// Returns whether the record is loaded and isn't about to be replaced.
    static bool IsRecordSettled();
    /// Returns whether the record is settled and there is a server.
    static bool IsReady();

    // ------------------------------------------------ the list

    /// Returns friends who are online, other friends, players who have sent a request, and players to whom a request
    /// was sent, in this order. Players whose profile can't be found are left out.
    const std::vector<NbFriendInfo>& Everybody() const { return everybody; }
    /// Returns nullptr if the player isn't in the list. The pointer is only valid until the list is rebuilt.
    const NbFriendInfo* GetFriend(const std::string& id) const;
    int Count(NbFriendInfo::PendingStatus status) const;

    enum class Connection { Unknown, Reached, Lost };
    /// Returns the result of the last poll.
    Connection GetConnection() const { return connection; }
    /// Raised when the list or the connection has changed.
    inline static engine::Event<> OnChanged;

    /// Polls again as soon as possible.
    void ResolveFriendRequestsAndUpdateDisplay() { nextPollTime = 0; }
    /// Polls more often while the page is open. Opening it reloads all profiles.
    void SetPageOpen(bool isOpen);
    bool IsPageOpen() const { return isPageOpen; }

    // ------------------------------------------------ what the player does

    void SendFriendRequest(const std::string& nickname, Asked done);
    /// Takes an id, because names can pass to other players.
    void AcceptFriend(const std::string& id, Asked done);
    /// Rejects or withdraws a request, or ends a friendship. Changes nothing if the server can't be reached.
    void DeleteFriendBackend(const std::string& id, std::function<void(bool isDeleted)> done = {});
    void DeleteAllFriends();

    NbChatClient& ChatClient() { return *chatClient; }
    /// Invites a friend to the room in which the player is waiting. If the player leaves the room before anybody joins,
    /// the invitation is withdrawn.
    void SendInvite(const std::string& id, const FriendInvite& invite, std::function<void(bool isSent)> done);

    void OnCreate() override;
    void OnUpdate() override;
    void OnAppQuit() override { WithdrawInvite(); }

private:
    void StartAfresh();
    /// Wraps the callback so that it does nothing if the record belongs to another player when it is called.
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
    /// The ids of players whose profile was requested. Includes those whose profile wasn't found, so that it isn't
    /// requested with every poll.
    std::set<std::string> askedProfiles;
    std::map<std::string, std::int64_t> incomingRequests;
    std::vector<NbFriendInfo> everybody;
    std::string invitedFriend;

    Connection connection = Connection::Unknown;
    double nextPollTime = 0, nextOnlineTime = 0;
    bool isPolling = false, isPageOpen = false, isListStale = false;
};
