#pragma once

#include <string>

/// Who the player is.
struct IdentityFields {
    std::string nickname;
    std::string firebaseUniqueId; ///< Of the cloud account; empty without one.
    bool paidForNameChange = false;
    std::string countryIcon;
    std::string photonId;     ///< How other players reach this one. Made when it is first needed, and kept for good.
    std::string photonSecret; ///< The id is its hash.
};
