#pragma once

#include "engine/core/Fields.h"

#include <cstdint>
#include <string>

/// What other players can look up about a player.
struct PublicProfile {
    std::string PhotonUserId;
    int AvatarId = 0;
    int Trophies = 0;
    std::string Nickname;
    std::string RegistrationToken; ///< Where push messages for this player go.
    std::string FirebaseUid;
    std::string ReferrerId;
    std::string languageCode;
    std::int64_t LastUpdatedTicks = 0;

    void Describe(engine::Fields& f);
};
