#pragma once

#include "game/core/testers/Option.h"
#include "game/persistence/prefs/NbPrefs.h"

namespace testers {

/// An option that is stored in the prefs under its own name, and so is kept for the next run. The default determines
/// its type: bool, int or float.
///
///     const testers::PrefOption relief{"Difficulty Relief", "DifficultyReliefThreshold", 3};
class PrefOption final : public Option {
public:
    /// `changed` is called after each write.
    template <class T>
    PrefOption(const char* category, const char* key, T byDefault, const Details& details = {},
               void (*changed)() = nullptr)
        : Option(
              category, key, [key, byDefault] { return Read(key, byDefault); },
              [key, changed](T value) {
                  Write(key, value);
                  if (changed != nullptr) changed();
              },
              details) {}

private:
    static bool Read(const char* key, bool byDefault) { return NbPrefs::GetBool(key, byDefault); }
    static int Read(const char* key, int byDefault) { return NbPrefs::GetInt(key, byDefault); }
    static float Read(const char* key, float byDefault) { return NbPrefs::GetFloat(key, byDefault); }
    static void Write(const char* key, bool value) { NbPrefs::SetBool(key, value); }
    static void Write(const char* key, int value) { NbPrefs::SetInt(key, value); }
    static void Write(const char* key, float value) { NbPrefs::SetFloat(key, value); }
};

} // namespace testers
