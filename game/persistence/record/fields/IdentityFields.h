#pragma once

#include <string>

/// Who the player is.
struct IdentityFields {
    std::string nickname;
    /// The id of the cloud account or the name that the player chose, whichever was stored last.
    std::string firebaseUniqueId;
    bool paidForNameChange = false;
    std::string countryIcon;
    std::string photonId;     ///< Identifies the player to others. Created when it is first needed.
    std::string photonSecret; ///< `photonId` is a hash of this.
};
