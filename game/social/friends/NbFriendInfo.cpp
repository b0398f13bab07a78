#include "game/social/friends/NbFriendInfo.h"

#include <tuple>

LocText NbFriendInfo::GetAddStatusText() const {
    if (IsFriend()) return isOnline ? "FriendOnline" : "FriendOffline";
    return status == PendingStatus::OutgoingPending ? "FriendOutgoing" : "FriendIncoming";
}

bool NbFriendInfo::operator==(const NbFriendInfo& other) const {
    const auto facts = [](const NbFriendInfo& info) {
        const PublicProfile& who = info.Profile;
        return std::tie(who.PhotonUserId, who.Nickname, who.AvatarId, who.Trophies, who.ReferrerId, info.status,
                        info.isOnline, info.hasPvPInvite, info.hasCoopInvite);
    };
    return facts(*this) == facts(other);
}
