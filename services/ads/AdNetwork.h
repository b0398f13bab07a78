#pragma once

#include "services/Service.h"

namespace services {

/// The network that sells the game's places for ads.
class AdNetwork : public Service {
public:
    static AdNetwork& Instance();

    /// Only after the player's consent allows it.
    virtual void Initialize(Callback<Nothing> done) = 0;
};

} // namespace services
