#pragma once

#include "services/Service.h"

namespace services {

/// The publisher's own ad network, one of those that `AdMediation` may ask for an ad.
class AdNetwork : public Service {
public:
    static AdNetwork& Instance();

    /// Only after the player's consent allows it.
    virtual void Initialize(Callback<Nothing> done) = 0;
};

} // namespace services
