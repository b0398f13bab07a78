#pragma once

#include "game/persistence/prefs/NbPrefs.h"

/// What this device remembers of the player's cloud account. The password is never among it.
///
///     if (AccountPrefs::AutoLogin.Get()) ...
namespace AccountPrefs {

struct Flag {
    const char* key;
    bool Get() const { return NbPrefs::GetInt(key) == 1; }
    void Set(bool on) const { NbPrefs::SetInt(key, on ? 1 : 0); }
};
struct Text {
    const char* key;
    std::string Get() const { return NbPrefs::GetString(key); }
    void Set(const std::string& text) const { NbPrefs::SetString(key, text); }
};

inline constexpr Flag AccountExists{"AccountExists"}, AutoLogin{"AutoLogin"};
inline constexpr Text UserEmail{"UserEmail"}, UserUID{"UserUID"}, SocialID{"SocialID"};

} // namespace AccountPrefs
