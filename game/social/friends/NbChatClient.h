#pragma once

#include "engine/core/Event.h"
#include "game/multiplayer/lobby/FriendInvite.h"
#include "game/social/friends/NbMessage.h"
#include "game/social/friends/SocialController.h"

/// Knows which of the player's friends are online, and keeps their latest messages in memory.
class NbChatClient : public engine::Subscriber {
public:
    /// Friends count as online for this long after their last sign of activity.
    static constexpr int secondsOnline = 30;
    static constexpr std::size_t keptMessages = 20;

    /// Raised to update the list of friends.
    engine::Event<> onChanged;
    /// Raised for every stored message, including the player's own.
    inline static engine::Event<const std::string& /*friendId*/, const NbMessage&> OnNewChatMessage;

    static std::int64_t MinTicksToBeOnline();
    static void UpdateOnlineTime();
    /// Listens to the online times of these friends from now on, and forgets all other players.
    void UpdateOnlineFriends(const std::vector<std::string>& friendIds);
    bool IsOnline(const std::string& id) const;

    void SendPrivateMessage(const std::string& friendId, const std::string& text,
                            std::function<void(bool isSent)> done);
    /// Stores the messages that friends have sent, each of them once. Ignores strangers.
    void CheckMessages(const std::vector<SocialController::Mailbox::Message>& waiting);
    void SaveAndDisplayMessage(const std::string& friendId, const NbMessage& message);
    /// Returns the stored messages of a friendship, in the order in which they were stored.
    std::span<const NbMessage> GetMessages(const std::string& friendId) const;
    /// Returns the friend's newest invitation to this type of match, unless it was withdrawn or used.
    std::optional<FriendInvite> GetLatestInvite(const std::string& friendId, MatchType type) const;

private:
    struct Contact {
        services::Database::Listener onlineTime;
        std::int64_t lastOnlineTicks = 0;
        std::vector<NbMessage> messages;
    };
    void OnOnlineTime(const std::string& id, std::int64_t ticks);

    std::map<std::string, Contact> contacts;
    /// The messages of the last poll. A message arrives again with the next poll if it couldn't be deleted.
    std::vector<SocialController::Mailbox::Message> lastRead;
    std::int64_t lastSentTicks = 0;
};
