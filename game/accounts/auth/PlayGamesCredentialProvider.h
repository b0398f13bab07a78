#pragma once

#include "game/accounts/auth/CredentialProvider.h"

/// Uses the login that the device's game service remembers. Never asks the player for one.
class PlayGamesCredentialProvider : public CredentialProvider<PlayGamesCredentialProvider> {
public:
    static constexpr const char* providerId = "game-services";

    std::string GetProviderId() const override { return providerId; }
    void AcquireCredential(Acquired onSuccess, std::function<void()> onFail) override;
};
