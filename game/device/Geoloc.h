#pragma once

#include "engine/core/Routine.h"

#include <string>

/// Finds the player's country by their public IP address. The game never does this by itself.
class Geoloc {
public:
    /// The answer of the service, or "Error". Empty until a lookup has finished.
    inline static std::string CountryCode;

    /// Uses the two services that the deployment names.
    static engine::Routine SetCountry();
    static engine::Routine SetCountry(std::string addressService, std::string countryService);
};
