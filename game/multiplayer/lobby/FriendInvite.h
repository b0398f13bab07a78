#pragma once

#include "game/battle/match/MatchDescription.h"

#include <optional>
#include <span>

/// An invitation to a room, as sent in a private message: "Multiplayer,QXZT,eu".
struct FriendInvite {
    static constexpr const char* cancelMessage = "CancelInvite"; ///< Withdraws the sender's earlier invitations.

    MatchType matchType = MatchType::None;
    std::string roomCode, region;

    std::string ToMessage() const;
    /// Returns nothing if the message isn't an invitation.
    static std::optional<FriendInvite> FromMessage(std::string_view message);
    /// Returns the newest invitation to this type of match among a friend's messages, unless the friend has withdrawn
    /// it. The messages must be sorted from oldest to newest.
    static std::optional<FriendInvite> GetLatestInvite(std::span<const std::string> messages, MatchType type);
};
