#pragma once

#include "game/core/singletons/Singleton.h"

/// What the cloud accepts as proof of a login.
struct Credential {
    std::string providerId, code;
};

/// One kind of account by which a player can sign in to the cloud.
template <class T> class CredentialProvider : public Singleton<T> {
public:
    /// A success may come without a credential.
    using Acquired = std::function<void(const std::optional<Credential>&)>;

    virtual std::string GetProviderId() const = 0;
    /// Calls exactly one of the two.
    virtual void AcquireCredential(Acquired onSuccess, std::function<void()> onFail) = 0;

protected:
    static void Log(std::string_view message) { engine::Log::Info("[Auth] {}", message); }
    static void Warning(std::string_view message) { engine::Log::Warning("[Auth] {}", message); }
    static void Error(std::string_view message) { engine::Log::Error("[Auth] {}", message); }
};
