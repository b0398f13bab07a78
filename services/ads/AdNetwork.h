#pragma once

#include "services/Service.h"

namespace services {

/// The publisher's own ad network, one of the networks that `AdMediation` can get ads from.
class AdNetwork : public Service {
public:
    static AdNetwork& Instance();

    /// Call this only once the player has consented.
    virtual void Initialize(Callback<Nothing> done) = 0;
};

} // namespace services
