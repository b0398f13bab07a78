#pragma once

#include "game/core/texts/LocText.h"
#include "game/persistence/record/fields/PublicProfile.h"

/// A player in the list of friends, with the facts that were known when the list was last rebuilt.
struct NbFriendInfo {
    enum class PendingStatus { OutgoingPending, IncomingPending, Friends };

    PublicProfile Profile;
    PendingStatus status = PendingStatus::IncomingPending;
    bool isOnline = false; ///< Only known for friends.
    bool hasPvPInvite = false, hasCoopInvite = false;

    const std::string& PhotonId() const { return Profile.PhotonUserId; }
    bool IsFriend() const { return status == PendingStatus::Friends; }
    bool HasInvite() const { return hasPvPInvite || hasCoopInvite; }
    bool AwaitsAnswer() const { return HasInvite() || status == PendingStatus::IncomingPending; }
    LocText GetAddStatusText() const;

    /// Compares everything that screens show.
    bool operator==(const NbFriendInfo& other) const;
};
