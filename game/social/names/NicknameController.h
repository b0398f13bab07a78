#pragma once

#include "game/core/singletons/Singleton.h"
#include "game/persistence/record/fields/PublicProfile.h"
#include "services/database/Database.h"

#include <map>
#include <memory>

enum class UsernameFetchError { ErrorNotInit, ErrorUsernameNullOrEmpty, ErrorExceptionWhileChecking, NoError };

/// Finds players by name or id, and publishes the player's own profile. Each name belongs to one player: the cloud
/// stores the public profile for each name, and the name for each player. Searching for a name that no player has can
/// find a bot.
///
/// Callbacks can be called before the function returns, or frames later, when the caller may no longer exist.
class NicknameController : public Singleton<NicknameController> {
public:
    /// There is one object per player, which is updated when newer data arrives. Bots get a new object each time.
    using Profile = std::shared_ptr<const PublicProfile>;
    using Found = std::function<void(Profile, UsernameFetchError)>;

    void GetUsernameExist(const std::string& name, std::function<void(bool exists, UsernameFetchError)> done);
    /// If there is neither a profile nor an error, the name is free.
    void GetPublicProfileFromNickname(const std::string& name, Found done);
    /// Uses the cache unless `afresh` is set.
    void GetPublicProfileFromPhotonID(const std::string& id, std::function<void(Profile)> done, bool afresh = false);

    /// Returns whether the player with this id is a bot.
    static bool IsBot(const std::string& id) { return id.starts_with(botIdPrefix); }

    /// Can be called repeatedly for the same player.
    void SubscribeToTrophyUpdates(const PublicProfile& profile);
    inline static engine::Event<const std::string& /*id*/, int /*trophies*/> OnFriendTrophyCount;

    /// Registers the name for the player and releases their previous one, in a single write. Fails with `Refused` if
    /// another player has the name.
    void SetNicknameAndPublicProfileOnFirebase(const std::string& nickname, services::Callback<services::Nothing> done);
    void DeleteUsername(const std::string& name);
    /// Publishes the player's profile as soon as possible. Players who haven't chosen a name have none.
    void UpdateFriendProfile() { isProfileStale = true; }
    /// Raised when another player has the name in the player's record, which can happen on another server.
    inline static engine::Event<> OnNameLost;
    /// While this returns true, `UpdateFriendProfile` waits, because the record may be about to be replaced.
    inline static std::function<bool()> mustWait;

    void OnCreate() override;
    void OnUpdate() override;

private:
    static constexpr const char* botIdPrefix = "bot-";
    static bool IsInitialized();
    static Profile MakeBotProfile(const std::string& lowerName);
    Profile Remember(const PublicProfile& profile);
    void Watch(const std::string& id, const std::string& nickname);
    void OnWatchedTrophies(const std::string& id, const services::Answer<services::Database::Stored>& heard);

    std::map<std::string, std::shared_ptr<PublicProfile>> photonIdToPublicProfile;
    std::map<std::string, std::pair<std::string /*name*/, services::Database::Listener>> subscribedTrophyUpdates;
    bool isProfileStale = true;
    int writesUnderWay = 0;
};
