#pragma once

#include "services/Service.h"

namespace services {

/// The publisher's own ad network. The game has none, so this does nothing.
class AdNetwork : public Service {
public:
    static AdNetwork& Instance();

    /// Call this after the player has consented, never before.
    virtual void Initialize(Callback<Nothing> done) = 0;
};

} // namespace services
