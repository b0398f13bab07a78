#pragma once

#include <string>

/// Who the player is.
struct IdentityFields {
    std::string nickname;
    std::string firebaseUniqueId; ///< The id of the cloud account; empty without one.
    bool paidForNameChange = false;
    std::string countryIcon;
    std::string photonId;     ///< Identifies the player to others. Created when it is first needed, and never changed.
    std::string photonSecret; ///< `photonId` is a hash of this.
};
