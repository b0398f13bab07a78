#pragma once

#include "game/persistence/prefs/NbPrefs.h"

#include <type_traits>

/// A value in the prefs that can be read and assigned like a variable:
///
///     constexpr Pref<int> gamesPlayed{"GamesPlayed"};
///     gamesPlayed = gamesPlayed + 1;
template <class T> struct Pref {
    const char* key;

    T Get() const {
        if constexpr (std::is_same_v<T, bool>) return NbPrefs::GetBool(key);
        else if constexpr (std::is_same_v<T, float>) return NbPrefs::GetFloat(key);
        else if constexpr (std::is_same_v<T, std::string>) return NbPrefs::GetString(key);
        else return static_cast<T>(NbPrefs::GetInt(key));
    }
    operator T() const { return Get(); }

    void operator=(const T& value) const {
        if constexpr (std::is_same_v<T, bool>) NbPrefs::SetBool(key, value);
        else if constexpr (std::is_same_v<T, float>) NbPrefs::SetFloat(key, value);
        else if constexpr (std::is_same_v<T, std::string>) NbPrefs::SetString(key, value);
        else NbPrefs::SetInt(key, static_cast<std::int32_t>(value));
    }
};
