#pragma once

#include "engine/core/Event.h"
#include "game/multiplayer/lobby/FriendInvite.h"
#include "game/social/friends/NbMessage.h"
#include "game/social/friends/SocialController.h"

/// Who of the player's friends is online, and what he and they have written to each other in this run.
class NbChatClient : public engine::Subscriber {
public:
    static constexpr int secondsOnline = 30; ///< After a friend's last sign of life.
    static constexpr std::size_t keptMessages = 20;

    /// Somebody has come online, or a message was stored.
    engine::Event<> onChanged;
    /// For every message that is stored, the player's own as well.
    inline static engine::Event<const std::string& /*friendId*/, const NbMessage&> OnNewChatMessage;

    static std::int64_t MinTicksToBeOnline();
    static void UpdateOnlineTime();
    /// Listens to these, and forgets all others.
    void UpdateOnlineFriends(const std::vector<std::string>& friendIds);
    bool IsOnline(const std::string& id) const;

    void SendPrivateMessage(const std::string& friendId, const std::string& text,
                            std::function<void(bool isSent)> done);
    /// Stores what friends have sent, each message once. Strangers aren't heard.
    void CheckMessages(const std::vector<SocialController::Mailbox::Message>& waiting);
    void SaveAndDisplayMessage(const std::string& friendId, const NbMessage& message);
    /// The oldest first.
    std::span<const NbMessage> GetMessages(const std::string& friendId) const;
    /// The friend's newest, unless it was withdrawn or used.
    std::optional<FriendInvite> GetLatestInvite(const std::string& friendId, MatchType type) const;

private:
    struct Contact {
        services::Database::Listener onlineTime;
        std::int64_t lastOnlineTicks = 0;
        std::vector<NbMessage> messages;
    };
    void OnOnlineTime(const std::string& id, std::int64_t ticks);

    std::map<std::string, Contact> contacts;
    std::vector<SocialController::Mailbox::Message> lastRead; ///< They come again if their deletion has failed.
    std::int64_t lastSentTicks = 0;
};
