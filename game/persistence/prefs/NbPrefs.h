#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

/// The game's small settings and flags, by name.
///
/// They are stored in the save file "PrefData". But a key that is used before the saves are loaded is stored in the
/// prefs of the device instead, for the rest of the run. `forcePlayerPrefs` always means the prefs of the device. Each
/// key has only one type of value.
class NbPrefs {
public:
    static constexpr const char* SaveKey = "PrefData";

    // Reading a missing key from the save file stores the default. Later reads return that, whatever default they pass.
    static std::int32_t GetInt(const std::string& key, std::int32_t defaultValue = 0, bool forcePlayerPrefs = false);
    static float GetFloat(const std::string& key, float defaultValue = 0, bool forcePlayerPrefs = false);
    static std::string GetString(const std::string& key, const std::string& defaultValue = {},
                                 bool forcePlayerPrefs = false);
    static bool GetBool(const std::string& key, bool defaultValue = false, bool forcePlayerPrefs = false);
    static std::vector<std::int32_t> GetIntArr(const std::string& key, std::size_t defaultLen = 0,
                                               std::int32_t defaultVal = 0, bool forcePlayerPrefs = false);
    /// Returns a date in ticks, which is stored to the second.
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

    /// These return the new value.
    static bool Toggle(const std::string& key, bool defaultValue = false);
    template <class T>
    static T Increment(const std::string& key, T amount = 1, T minValue = std::numeric_limits<T>::lowest(),
                       T maxValue = std::numeric_limits<T>::max(), T defaultValue = 0);
    /// Wraps around: a value beyond one limit continues from the other. The two limits count as the same value.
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
    /// Elements that aren't numbers become 0.
    static std::vector<std::int32_t> IntArrFromStr(const std::string& text);
};
