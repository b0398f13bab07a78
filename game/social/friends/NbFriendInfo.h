#pragma once

#include "game/core/texts/LocText.h"
#include "game/persistence/record/fields/PublicProfile.h"

/// Somebody in the list of friends, as he was when it last changed.
struct NbFriendInfo {
    enum class PendingStatus { OutgoingPending, IncomingPending, Friends };

    PublicProfile Profile;
    PendingStatus status = PendingStatus::IncomingPending;
    bool isOnline = false; ///< Only friends are seen to be.
    bool hasPvPInvite = false, hasCoopInvite = false;

    const std::string& PhotonId() const { return Profile.PhotonUserId; }
    bool IsFriend() const { return status == PendingStatus::Friends; }
    bool HasInvite() const { return hasPvPInvite || hasCoopInvite; }
    bool AwaitsAnswer() const { return HasInvite() || status == PendingStatus::IncomingPending; }
    LocText GetAddStatusText() const;

    /// In all that a screen shows or a rule asks.
    bool operator==(const NbFriendInfo& other) const;
};
