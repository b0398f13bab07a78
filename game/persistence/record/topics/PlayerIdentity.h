#pragma once

#include "game/persistence/record/RecordTopic.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Fields;
}
struct PublicProfile;

/// What the history of matches says about a deck that the player used.
struct UsedLoadout {
    int type = 0; ///< The kind of match.
    std::vector<int> playerTowerIDs, playerTowerLevels;
    void Describe(engine::Fields& f);
};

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
    PublicProfile Pp();
    /// The name of the player's entry on the leaderboards: the id of the cloud account, or without one the nickname.
    std::string GetLeaderboardUID() const;

    /// The decks of the matches on this device, oldest first.
    std::vector<UsedLoadout> GetLastUsedLoadouts() const;
    /// The last one used against another player.
    std::optional<UsedLoadout> GetLastUsedPvpLoadout() const;
};
