#include "game/social/friends/NbChatClient.h"

#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"

std::int64_t NbChatClient::MinTicksToBeOnline() {
    return NbGameManager::GetUtcNowTicks(false) - secondsOnline * engine::Clock::ticksPerSecond;
}

void NbChatClient::UpdateOnlineTime() { SocialController::UpdateOnlineTime(NbGameManager::GetUtcNowTicks(false)); }

void NbChatClient::UpdateOnlineFriends(const std::vector<std::string>& friendIds) {
    std::erase_if(contacts, [&](const auto& contact) { return std::ranges::count(friendIds, contact.first) == 0; });
    for (const std::string& id : friendIds) {
        if (contacts.contains(id)) continue;
        contacts[id].onlineTime =
            SocialController::ListenToOnlineTime(id, [self = engine::Ref(this), id](std::int64_t ticks) {
                if (self) self->OnOnlineTime(id, ticks);
            });
    }
}

void NbChatClient::OnOnlineTime(const std::string& id, std::int64_t ticks) {
    const auto contact = contacts.find(id);
    if (contact == contacts.end()) return;
    const bool wasOnline = IsOnline(id);
    contact->second.lastOnlineTicks = ticks;
    if (IsOnline(id) != wasOnline) onChanged();
}

bool NbChatClient::IsOnline(const std::string& id) const {
    const auto contact = contacts.find(id);
    return contact != contacts.end() && contact->second.lastOnlineTicks > MinTicksToBeOnline();
}

void NbChatClient::SendPrivateMessage(const std::string& friendId, const std::string& text,
                                      std::function<void(bool)> done) {
    // The time is the row's key, so two messages with the same time would replace each other.
    lastSentTicks = std::max(lastSentTicks + 1, NbGameManager::GetUtcNowTicks());
    SocialController::SendPrivateMessage(
        friendId, lastSentTicks, text, [done = std::move(done)](const services::Answer<services::Nothing>& answer) {
            if (!answer) engine::Log::Warning("Failed to send private message ({})", answer.error);
            if (done) done(static_cast<bool>(answer));
        });
    SaveAndDisplayMessage(friendId, {UserData::Instance()->Pp(), text});
}

void NbChatClient::CheckMessages(const std::vector<SocialController::Mailbox::Message>& waiting) {
    for (const auto& message : waiting)
        if (!std::ranges::binary_search(lastRead, message))
            SaveAndDisplayMessage(message.sender, {{.PhotonUserId = message.sender}, message.text});
    lastRead = waiting;
}

void NbChatClient::SaveAndDisplayMessage(const std::string& friendId, const NbMessage& message) {
    const auto contact = contacts.find(friendId);
    if (contact == contacts.end()) return;
    std::vector<NbMessage>& messages = contact->second.messages;
    messages.push_back(message);
    if (messages.size() > keptMessages) messages.erase(messages.begin());
    OnNewChatMessage(friendId, message);
    onChanged();
}

std::span<const NbMessage> NbChatClient::GetMessages(const std::string& friendId) const {
    const auto contact = contacts.find(friendId);
    return contact != contacts.end() ? std::span<const NbMessage>(contact->second.messages)
                                     : std::span<const NbMessage>();
}

std::optional<FriendInvite> NbChatClient::GetLatestInvite(const std::string& friendId, MatchType type) const {
    std::vector<std::string> fromFriend;
    for (const NbMessage& each : GetMessages(friendId))
        if (each.sender.PhotonUserId == friendId) fromFriend.push_back(each.message);
    return FriendInvite::GetLatestInvite(fromFriend, type);
}
