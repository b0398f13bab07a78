#pragma once

#include "game/battle/match/MatchDescription.h"

#include <functional>
#include <optional>
#include <span>

/// An invitation into a room, as it travels in a private message: "Multiplayer,QXZT,eu".
struct FriendInvite {
    static constexpr const char* cancelMessage = "CancelInvite"; ///< Withdraws all of a sender's invitations.

    MatchType matchType = MatchType::None;
    std::string roomCode, region;

    std::string ToMessage() const;
    /// None for any other message.
    static std::optional<FriendInvite> FromMessage(std::string_view message);
    /// The newest of this kind among a friend's messages, oldest first, unless he has withdrawn it.
    static std::optional<FriendInvite> GetLatestInvite(std::span<const std::string> messages, MatchType type);

    struct Guest {
        std::string id, name;
    };
    /// Opens a room and the wait window, and gives the invitation to send once the room stands. A room for a guest
    /// admits nobody else.
    static void Create(MatchType type, std::function<void(const FriendInvite&)> send, const Guest& guest = {});
    /// Joins the friend's room, after asking the player where that means another region. `onUsed` is called when the
    /// invitation is used up, whether the room was still there or not.
    void Accept(std::function<void()> onUsed) const;

private:
    void Join(std::function<void()> onUsed) const;
};
