#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

/// The game's small settings and flags by name.
///
/// They live in the save file "PrefData". A key that is used before the saves are loaded lives in the prefs of the
/// device instead, and stays there for the whole run. `forcePlayerPrefs` always means the device.
/// Each key holds one kind of value.
class NbPrefs {
public:
    static constexpr const char* SaveKey = "PrefData";

    // Reading a key that exists nowhere stores the default, which is then the answer whatever default is given later.
    static std::int32_t GetInt(const std::string& key, std::int32_t defaultValue = 0, bool forcePlayerPrefs = false);
    static float GetFloat(const std::string& key, float defaultValue = 0, bool forcePlayerPrefs = false);
    static std::string GetString(const std::string& key, const std::string& defaultValue = {},
                                 bool forcePlayerPrefs = false);
    static bool GetBool(const std::string& key, bool defaultValue = false, bool forcePlayerPrefs = false);
    static std::vector<std::int32_t> GetIntArr(const std::string& key, std::size_t defaultLen = 0,
                                               std::int32_t defaultVal = 0, bool forcePlayerPrefs = false);
    /// A date in ticks, kept to the second.
    static std::int64_t GetDate(const std::string& key, std::int64_t defaultTicks);

    static void SetInt(const std::string& key, std::int32_t value, bool forcePlayerPrefs = false);
    static void SetFloat(const std::string& key, float value, bool forcePlayerPrefs = false);
    static void SetString(const std::string& key, const std::string& value, bool forcePlayerPrefs = false);
    static void SetBool(const std::string& key, bool value, bool forcePlayerPrefs = false);
    static void SetIntArr(const std::string& key, const std::vector<std::int32_t>& value,
                          bool forcePlayerPrefs = false);
    static void SetDate(const std::string& key, std::int64_t ticks);

    static bool HasKey(const std::string& key, bool forcePlayerPrefs = false);
    static void DeleteKey(const std::string& key, bool forcePlayerPrefs = false);
    static void DeleteAll();

    /// Each answers the new value.
    static bool Toggle(const std::string& key, bool defaultValue = false);
    template <class T>
    static T Increment(const std::string& key, T amount = 1, T minValue = std::numeric_limits<T>::lowest(),
                       T maxValue = std::numeric_limits<T>::max(), T defaultValue = 0);
    /// What goes past one bound comes back in at the other; the bounds count as one value.
    template <class T>
    static T IncrementWrapping(const std::string& key, T amount = 1, T minValue = std::numeric_limits<T>::lowest(),
                               T maxValue = std::numeric_limits<T>::max(), T defaultValue = 0);
    template <class T>
    static T Decrement(const std::string& key, T amount = 1, T minValue = std::numeric_limits<T>::lowest(),
                       T maxValue = std::numeric_limits<T>::max());
    template <class T>
    static T DecrementWrapping(const std::string& key, T amount = 1, T minValue = std::numeric_limits<T>::lowest(),
                               T maxValue = std::numeric_limits<T>::max());

    static std::string IntArrToStr(const std::vector<std::int32_t>& values);
    /// An element that is no number is 0.
    static std::vector<std::int32_t> IntArrFromStr(const std::string& text);
};
