#pragma once

#include "services/Service.h"

namespace services {

/// The publisher's own ad network. The game has none, so this does nothing.
class AdNetwork : public Service {
public:
    static AdNetwork& Instance();

    /// Only call this while `Consent::canRequestAds` is set.
    virtual void Initialize(Callback<Nothing> done) = 0;
};

} // namespace services
