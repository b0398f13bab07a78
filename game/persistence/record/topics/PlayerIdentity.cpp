/*
 * Manages who the player is to others: the name, the realtime id with its secret, the preferred
 * region and the public profile. Id and secret are created together when either is first needed,
 * so building a profile can change and save the record. Other values of the profile are collected
 * from several parts of the record, the language settings and the push token.
 */
#include "game/persistence/record/topics/PlayerIdentity.h"

#include "engine/core/Log.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/persistence/files/Crypto.h"
#include "game/persistence/record/Nicknames.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/CosmeticFields.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/persistence/record/fields/HabitFields.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "services/realtime/protocol/Messages.h"
#include "services/signin/SignIn.h"

namespace {

std::string NewSecret() {
    std::string secret;
    // Two digits per byte, padded with a zero, make 64 characters from 32 bytes: a byte of 10
    // becomes "0a".
    for (const unsigned char byte : Crypto::RandomBytes(32)) secret += fmt::format("{:02x}", byte);
    return secret;
}

} // namespace

const std::string& PlayerIdentity::Nickname() const { return Info().identity.nickname; }

void PlayerIdentity::SetNickname(const std::string& name) {
    Info().identity.nickname = Nicknames::Sanitize(name);
    Save();
    // Listeners get the name as it was stored, which may differ from the one passed in.
    UserData::OnNameChange(Info().identity.nickname);
}

const std::string& PlayerIdentity::PhotonUserID() {
    IdentityFields& identity = Info().identity;
    // The id is derived from the secret, so the two must be replaced together. Both are set before
    // the event is raised: a listener that asks for the id or the profile then finds them and
    // doesn't create them again.
    if (identity.photonSecret.empty()) {
        identity.photonSecret = NewSecret();
        identity.photonId = services::realtime::UserIdOf(identity.photonSecret);
        Save();
        UserData::OnPublicProfileChange();
    }
    return Info().identity.photonId;
}

const std::string& PlayerIdentity::RealtimeSecret() {
    // Called for its side effect: it creates the secret if there is none yet.
    PhotonUserID();
    return Info().identity.photonSecret;
}

const std::string& PlayerIdentity::RegionPref() const { return Info().habits.regionPref; }
const std::string& PlayerIdentity::LastConnectedRegion() const { return Info().habits.lastConnectedRegion; }

void PlayerIdentity::SetRegionPref(const std::string& regionCode) {
    Info().habits.regionPref = regionCode;
    Save();
}

void PlayerIdentity::SetLastConnectedRegion(const std::string& region) {
    // `std::exchange` returns the old region, so reconnecting to the same region causes no save.
    if (std::exchange(Info().habits.lastConnectedRegion, region) != region) Save();
}

PublicProfile PlayerIdentity::Pp() {
    PublicProfile profile;
    profile.PhotonUserId = PhotonUserID();
    profile.AvatarId = Info().cosmetics.currentAvatar;
    profile.Nickname = Info().identity.nickname;
    profile.Trophies = Info().TotalTrophies();
    profile.RegistrationToken = pushToken;
    profile.FirebaseUid = Info().identity.firebaseUniqueId;
    profile.ReferrerId = Info().friends.referer;
    profile.languageCode = LocalizationManager::CurrentLanguage().languageCode;
    profile.LastUpdatedTicks = Now();
    return profile;
}

std::string PlayerIdentity::GetLeaderboardUID() const {
    const std::string id = services::SignIn::Instance().UserId();
    // The nickname can change, and the key changes with it while there is no account.
    return id.empty() ? Nickname() : id;
}
