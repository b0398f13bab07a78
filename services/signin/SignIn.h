#pragma once

#include "services/Service.h"

namespace services {

/// Who the player is to the cloud.
class SignIn : public Service {
public:
    static SignIn& Instance();

    /// Answers the cloud's id of the player, which stays the same on this device.
    virtual void SignInAnonymously(Callback<std::string> done) = 0;
    virtual void SignOut() = 0;
    /// Empty when nobody is signed in.
    virtual const std::string& UserId() const = 0;
};

} // namespace services
