#pragma once

#include "game/persistence/record/RecordTopic.h"

#include <string>

struct PublicProfile;

/// The player's name, ids, region and public profile.
class PlayerIdentity : RecordTopic {
public:
    explicit PlayerIdentity(UserData& user) : RecordTopic(user) {}

    const std::string& Nickname() const;
    /// Removes characters that aren't allowed in a name.
    void SetNickname(const std::string& name);
    /// Returns the id that identifies this player in matches, friend lists and messages. Created on first use.
    const std::string& PhotonUserID();
    /// Returns the secret that proves to the server that the id belongs to this player. Never show it to others.
    const std::string& RealtimeSecret();
    /// Returns the region that the player has chosen to play in, or an empty string for "Automatic".
    const std::string& RegionPref() const;
    void SetRegionPref(const std::string& regionCode);
    const std::string& LastConnectedRegion() const;
    void SetLastConnectedRegion(const std::string& region);
    /// Other players reach this device through this token. It isn't part of the record. Never log it.
    inline static std::string pushToken;
    PublicProfile Pp();
    /// Returns the player's key on the leaderboards: the id of the cloud account or, without one, the nickname.
    std::string GetLeaderboardUID() const;
};
