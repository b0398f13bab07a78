#pragma once

#include "engine/core/Routine.h"

#include <string>

/// Finds the player's country by his public address. The game never starts it by itself.
class Geoloc {
public:
    /// As the service answers it, or "Error". Empty until a lookup has ended.
    inline static std::string CountryCode;

    /// With the two services of the deployment.
    static engine::Routine SetCountry();
    static engine::Routine SetCountry(std::string addressService, std::string countryService);
};
