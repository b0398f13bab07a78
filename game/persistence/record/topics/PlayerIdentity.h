#pragma once

#include "game/persistence/record/RecordTopic.h"

#include <string>

struct PublicProfile;

/// Who the player is to others.
class PlayerIdentity : RecordTopic {
public:
    explicit PlayerIdentity(UserData& user) : RecordTopic(user) {}

    const std::string& Nickname() const;
    /// Keeps what may be in a name.
    void SetNickname(const std::string& name);
    /// The id under which the connection, friends and messages know this player. Made once, on first use.
    const std::string& PhotonUserID();
    /// What proves to the room service that the id is his. It is shown to nobody else.
    const std::string& RealtimeSecret();
    /// The region that he has chosen to play in; empty for any.
    const std::string& RegionPref() const;
    void SetRegionPref(const std::string& regionCode);
    const std::string& LastConnectedRegion() const;
    void SetLastConnectedRegion(const std::string& region);
    /// By this token other players reach this device. It isn't saved. Never log it.
    inline static std::string pushToken;
    PublicProfile Pp();
    /// The name of the player's entry on the leaderboards: the id of the cloud account, or without one the nickname.
    std::string GetLeaderboardUID() const;
};
