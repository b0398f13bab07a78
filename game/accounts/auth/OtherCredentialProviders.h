/*
 * Answers each request for a credential at once and without one, after a warning in the log.
 * Callers need no platform check of their own, because `AuthController` turns a failure and a
 * missing credential alike into `CRED_FAILED`.
 */
#pragma once

#include "game/accounts/auth/CredentialProvider.h"

/// A type of account that this platform doesn't support.
template <class T> class ProviderWithoutKit : public CredentialProvider<T> {
public:
    std::string GetProviderId() const override { return T::providerId; }
    void AcquireCredential(typename CredentialProvider<T>::Acquired, std::function<void()> onFail) override {
        this->Warning(GetProviderId() + " sign in not supported on this platform.");
        onFail();
    }
};

struct GoogleNativeCredentialProvider : ProviderWithoutKit<GoogleNativeCredentialProvider> {
    static constexpr const char* providerId = "google";
};
struct GoogleOauthCredentialProvider : ProviderWithoutKit<GoogleOauthCredentialProvider> {
    // Shares its id with the native provider, so comparing ids doesn't tell the two apart.
    static constexpr const char* providerId = "google";
};
struct AppleNativeCredentialProvider : ProviderWithoutKit<AppleNativeCredentialProvider> {
    static constexpr const char* providerId = "apple";
};
struct AppleOauthCredentialProvider : ProviderWithoutKit<AppleOauthCredentialProvider> {
    static constexpr const char* providerId = "apple";
};

class GameCenterCredentialProvider : public CredentialProvider<GameCenterCredentialProvider> {
public:
    // Throws, so this provider must not be asked for its id.
    std::string GetProviderId() const override { throw std::logic_error("Not implemented on this platform"); }
    void AcquireCredential(Acquired onSuccess, std::function<void()>) override {
        Warning("GameCenter sign in not supported on this platform.");
        // Counts as a login without a credential, so `onFail` isn't called.
        onSuccess(std::nullopt);
    }
};
