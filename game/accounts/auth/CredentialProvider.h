#pragma once

#include "game/core/singletons/Singleton.h"

/// Proves to the cloud that the player is logged in with another service.
struct Credential {
    std::string providerId, code;
};

/// Base class for a type of account with which players can sign in to the cloud.
template <class T> class CredentialProvider : public Singleton<T> {
public:
    /// Can be called without a credential even if the login succeeded.
    using Acquired = std::function<void(const std::optional<Credential>&)>;

    virtual std::string GetProviderId() const = 0;
    /// Calls exactly one of the two functions.
    virtual void AcquireCredential(Acquired onSuccess, std::function<void()> onFail) = 0;

protected:
    static void Log(std::string_view message) { engine::Log::Info("[Auth] {}", message); }
    static void Warning(std::string_view message) { engine::Log::Warning("[Auth] {}", message); }
    static void Error(std::string_view message) { engine::Log::Error("[Auth] {}", message); }
};
