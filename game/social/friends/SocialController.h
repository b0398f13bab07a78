#pragma once

#include "game/persistence/record/fields/PublicProfile.h"
#include "services/database/Database.h"

#include <map>

/// The rows below "socials" in the cloud. Each player has a mailbox there, which others write to and only the player
/// reads, and the time when they were last online, which all players can read.
namespace SocialController {

using Done = services::Callback<services::Nothing>;

/// Everything that was waiting for the player when it was read. Invalid rows are only listed in `spentRows`.
struct Mailbox {
    std::map<std::string /*requester*/, std::int64_t /*ticks*/> friendRequests;
    /// Players who have rejected or removed this player, or withdrawn a request.
    std::vector<std::string> rejectedRequests;

    struct Message {
        std::string sender;
        std::int64_t ticks = 0;
        std::string text;
        auto operator<=>(const Message&) const = default;
    };
    std::vector<Message> incomingMessages; ///< Sorted by sender, and then by time.

    /// The paths of rows that can be deleted after reading: all messages, and invalid rows.
    std::vector<std::string> spentRows;
};
void ReadMailbox(services::Callback<Mailbox> done);

/// Sends a friend request, or an answer to one. A new request also deletes the other player's last rejection. An answer
/// doesn't, because the other player may just have withdrawn their request, which counts as a rejection.
void SetFriendRequestOnFirebase(const std::string& target, bool isAnswer, Done done);
/// Answers the request of a player who is already a friend. Instead of a time, the answer has the value `confirmation`,
/// so that it isn't answered in turn.
void ConfirmFriendship(const std::string& target);
constexpr std::int64_t confirmation = 0;
/// Tells the other player that the relationship has ended, and deletes the requests of both players, in one write.
void SetRejectedRequest(const std::string& other, Done done);
void SendPrivateMessage(const std::string& target, std::int64_t ticks, const std::string& text, Done done);

// These have no callback: failures are only logged.
void ClearFriendRequest(const std::string& requester, const std::string& target);
void ClearRejectedRequests(const std::vector<std::string>& removers);
void ClearMessages(const std::vector<std::string>& paths);

void UpdateOnlineTime(std::int64_t ticks);
/// `heard` gets 0 for a player who was never online.
[[nodiscard]] services::Database::Listener ListenToOnlineTime(const std::string& id,
                                                              std::function<void(std::int64_t ticks)> heard);

/// Sends a notification in the recipient's language, with the player's name in the title. The cloud allows one after
/// each friend request or message. Players who haven't chosen a name can't send any.
void YeetNotificationToUser(const PublicProfile& recipient, const std::string& titleTag, const std::string& bodyTag);

/// Replaces the characters . # $ [ and ], which aren't allowed in a key of the cloud.
std::string SafeFirebaseRef(std::string text);

} // namespace SocialController
