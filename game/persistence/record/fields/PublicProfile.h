#pragma once

#include "engine/core/Fields.h"

#include <cstdint>
#include <string>

/// Mostly what other players can find out about a player.
struct PublicProfile {
    std::string PhotonUserId;
    int AvatarId = 0;
    int Trophies = 0;
    std::string Nickname;
    std::string RegistrationToken; ///< The address for push messages to this player.
    std::string FirebaseUid;
    std::string ReferrerId;
    std::string languageCode;
    std::int64_t LastUpdatedTicks = 0;

    void Describe(engine::Fields& f);
};
