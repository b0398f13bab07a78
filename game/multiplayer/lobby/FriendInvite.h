#pragma once

#include "game/battle/match/MatchDescription.h"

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
};
