#pragma once

#include "game/persistence/record/fields/PublicProfile.h"
#include "services/database/Database.h"

#include <map>

/// The rows below "socials" in the cloud. A player writes into the other's part of them, and reads and empties his own.
namespace SocialController {

using Done = services::Callback<services::Nothing>;

/// What waits for the player, as it was at one moment. Rows that make no sense are left out.
struct Mailbox {
    std::map<std::string /*requester*/, std::int64_t /*ticks*/> friendRequests;
    std::vector<std::string> rejectedRequests; ///< Who has rejected or removed him, or withdrawn a request.

    struct Message {
        std::string sender;
        std::int64_t ticks = 0;
        std::string text;
        auto operator<=>(const Message&) const = default;
    };
    std::vector<Message> incomingMessages; ///< Sender by sender, the oldest first.

    /// The paths of all messages and of all rows that make no sense: nothing needs them once they are read.
    std::vector<std::string> spentRows;
};
void ReadMailbox(services::Callback<Mailbox> done);

/// A new request also takes away what an earlier friendship has left. An answer to a request doesn't: that may just
/// have been withdrawn.
void SetFriendRequestOnFirebase(const std::string& target, bool isAnswer, Done done);
/// Tells the other that all between the two has ended, and deletes the requests of both, in one write.
void SetRejectedRequest(const std::string& other, Done done);
void SendPrivateMessage(const std::string& target, std::int64_t ticks, const std::string& text, Done done);

// Nobody waits for these. What fails is still there for the next poll.
void ClearFriendRequest(const std::string& requester, const std::string& target);
void ClearRejectedRequests(const std::vector<std::string>& removers);
void ClearMessages(const std::vector<std::string>& paths);

void UpdateOnlineTime(std::int64_t ticks);
/// Hears 0 for a player who was never online.
[[nodiscard]] services::Database::Listener ListenToOnlineTime(const std::string& id,
                                                              std::function<void(std::int64_t ticks)> heard);

/// In the recipient's language, with the player's name in the title. The cloud allows one after each request or
/// message. A guest sends none.
void YeetNotificationToUser(const PublicProfile& recipient, const std::string& titleTag, const std::string& bodyTag);

/// Without the signs that a key of the cloud can't hold.
std::string SafeFirebaseRef(std::string text);

} // namespace SocialController
