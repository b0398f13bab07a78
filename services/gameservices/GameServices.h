#pragma once

#include "services/Service.h"

namespace services {

/// The device's own account for games.
class GameServices : public Service {
public:
    static GameServices& Instance();

    /// Answers a code that the cloud accepts once as proof of who the player is.
    virtual void SignIn(Callback<std::string> done) = 0;
};

} // namespace services
