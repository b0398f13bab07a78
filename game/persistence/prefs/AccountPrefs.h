#pragma once

#include <cstdint>
#include <string>

/// What this device remembers about the player's cloud account, separately for each server. This isn't part of the
/// saves, and never includes the password.
///
///     if (AccountPrefs::AutoLogin.Get()) ...
namespace AccountPrefs {

struct Flag {
    const char* key;
    bool Get() const;
    void Set(bool on) const;
};
struct Text {
    const char* key;
    std::string Get() const;
    std::string GetForLocalBackend() const; ///< Returns the value for the backend inside the game.
    void Set(const std::string& text) const;
};
struct Number {
    const char* key;
    std::int64_t Get() const;
    void Set(std::int64_t number) const;
};

inline constexpr Flag AccountExists{"AccountExists"}, AutoLogin{"AutoLogin"};
inline constexpr Text UserEmail{"UserEmail"};
inline constexpr Text SocialID{"SocialID"};               ///< The login that this device remembers.
inline constexpr Text UserUID{"UserUID"};                 ///< The account that the progress on this device belongs to.
inline constexpr Number SaveUpdated{"SaveUpdated"};       ///< The time of the cloud copy last sent or received.
inline constexpr Text SaveFingerprint{"SaveFingerprint"}; ///< The fingerprint of the progress last sent or received.
/// The id of the player whose progress was last bound to an account. The current player may be another one.
inline constexpr Text UserPlayer{"UserPlayer"};
/// How many copies this device had taken when its progress was last bound to an account.
inline constexpr Number CopiesTaken{"CopiesTaken"};
inline constexpr Text CopyAnswered{"CopyAnswered"}; ///< The id of a cloud copy that the player isn't asked about again.

} // namespace AccountPrefs
