#pragma once

#include "game/core/singletons/Singleton.h"
#include "game/persistence/record/fields/PublicProfile.h"
#include "services/database/Database.h"

#include <map>
#include <memory>

enum class UsernameFetchError { ErrorNotInit, ErrorUsernameNullOrEmpty, ErrorExceptionWhileChecking, NoError };

/// A name belongs to one player. The cloud keeps each name's public profile and each player's name: this finds other
/// players there, and keeps the player's own rows up to date. Names that a bot could have are found as bots.
///
/// Callbacks may come at once or frames later, when whoever asked may be gone.
class NicknameController : public Singleton<NicknameController> {
public:
    /// One object for each player, which follows his renaming and his watched trophies.
    using Profile = std::shared_ptr<const PublicProfile>;
    using Found = std::function<void(Profile, UsernameFetchError)>;

    void GetUsernameExist(const std::string& name, std::function<void(bool exists, UsernameFetchError)> done);
    /// No profile and no error: the name is free.
    void GetPublicProfileFromNickname(const std::string& name, Found done);
    /// From the cache, unless it is to be read afresh.
    void GetPublicProfileFromPhotonID(const std::string& id, std::function<void(Profile)> done, bool afresh = false);

    /// Whether the player behind this id is made up.
    static bool IsBot(const std::string& id) { return id.starts_with(botIdPrefix); }

    /// Once for each player, however often it is asked.
    void SubscribeToTrophyUpdates(const PublicProfile& profile);
    inline static engine::Event<const std::string& /*id*/, int /*trophies*/> OnFriendTrophyCount;

    /// Takes the name for the player and releases his other one, as one write. `Refused`: somebody else has it.
    void SetNicknameAndPublicProfileOnFirebase(const std::string& nickname, services::Callback<services::Nothing> done);
    void DeleteUsername(const std::string& name);
    /// His profile is published in the next frame in which it can be. A guest has none.
    void UpdateFriendProfile() { isProfileStale = true; }
    /// Somebody else holds the name in the player's record, as happens on another server.
    inline static engine::Event<> OnNameLost;
    /// While this holds nothing is published: the record may be about to give way to a newer one.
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
