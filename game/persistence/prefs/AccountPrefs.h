#pragma once

#include <cstdint>
#include <string>

/// What this device remembers of the player's cloud account, for each server apart. None of it travels with the saves,
/// and the password is never among it.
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
    std::string GetForLocalBackend() const; ///< Of the backend inside the game.
    void Set(const std::string& text) const;
};
struct Ticks {
    const char* key;
    std::int64_t Get() const;
    void Set(std::int64_t ticks) const;
};

inline constexpr Flag AccountExists{"AccountExists"}, AutoLogin{"AutoLogin"};
inline constexpr Text UserEmail{"UserEmail"};
inline constexpr Text SocialID{"SocialID"}; ///< The login that was used last.
inline constexpr Text UserUID{"UserUID"};   ///< The account that the progress here was last sent to or taken from,
inline constexpr Ticks SaveUpdated{"SaveUpdated"};        ///< the time of that copy,
inline constexpr Text SaveFingerprint{"SaveFingerprint"}; ///< and what it held.
inline constexpr Text UserPlayer{"UserPlayer"};           ///< Whose it was. Without this server others may play here.
inline constexpr Text CopyAnswered{"CopyAnswered"};       ///< The `FileMetadata::Id` that needs no more question.

} // namespace AccountPrefs
