#pragma once

#include "engine/core/DateTime.h"
#include "game/core/time/Calendar.h"
#include "game/persistence/prefs/NbPrefs.h"

#include <charconv>

/// A moment among the prefs, stored as the digits of its ticks. What is missing or no number is "never".
struct TimePref {
    const char* key;

    engine::DateTime Get() const {
        const std::string digits = NbPrefs::GetString(key);
        engine::DateTime time;
        std::from_chars(digits.data(), digits.data() + digits.size(), time.ticks);
        return time.ticks > 0 ? time : engine::DateTime();
    }
    /// When something last happened, which is never ahead of the clock.
    engine::DateTime Last() const {
        engine::DateTime last = Get();
        if (Calendar::CorrectIfAhead(last.ticks)) *this = last;
        return last;
    }
    void operator=(engine::DateTime time) const { NbPrefs::SetString(key, std::to_string(time.ticks)); }
};
