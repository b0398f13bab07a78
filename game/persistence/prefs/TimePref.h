#pragma once

#include "engine/core/DateTime.h"
#include "game/core/time/Calendar.h"
#include "game/persistence/prefs/NbPrefs.h"

#include <charconv>

/// A time in the prefs, stored as its ticks in decimal digits. A missing or invalid value means "never".
struct TimePref {
    const char* key;

    engine::DateTime Get() const {
        const std::string digits = NbPrefs::GetString(key);
        engine::DateTime time;
        std::from_chars(digits.data(), digits.data() + digits.size(), time.ticks);
        return time.ticks > 0 ? time : engine::DateTime();
    }
    /// Returns when something last happened. `Calendar::CorrectIfAhead` corrects a time in the future.
    engine::DateTime Last() const {
        engine::DateTime last = Get();
        if (Calendar::CorrectIfAhead(last.ticks)) *this = last;
        return last;
    }
    void operator=(engine::DateTime time) const { NbPrefs::SetString(key, std::to_string(time.ticks)); }
};
