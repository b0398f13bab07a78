#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

namespace engine {

/// Small settings of this device. Each has a name, and is a number or a string. Changes stay in memory until the
/// program takes them and writes the file, together with all other data that belongs to them. Main thread only.
class Prefs {
public:
    static bool Has(const std::string& key);

    // These return the default if there is no such key, or if its value has another type.
    static std::int64_t GetInt(const std::string& key, std::int64_t byDefault = 0);
    static double GetFloat(const std::string& key, double byDefault = 0);
    static std::string GetText(const std::string& key, const std::string& byDefault = {});

    static void SetInt(const std::string& key, std::int64_t value);
    static void SetFloat(const std::string& key, double value);
    static void SetText(const std::string& key, const std::string& value);

    static void Delete(const std::string& key);
    static void DeleteAll();

    static std::filesystem::path Path();
    static bool HasChanges();
    /// Returns the new content of the whole file. The changes then count as saved.
    static std::string TakeChanges();
    /// Call this if the changes couldn't be saved after all.
    static void GiveChangesBack();
    /// Replaces the values with those of a text that is newer than the file.
    static void Adopt(const std::string& fileText);
    /// Makes the next access read the file.
    static void Forget();
};

} // namespace engine
