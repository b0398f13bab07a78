#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

namespace engine {

/// Small settings of this device by name: a number or a text each. Changes stay in memory until the program takes them
/// and writes the file, together with whatever else belongs to them. Main thread only.
class Prefs {
public:
    static bool Has(const std::string& key);

    // The default is the answer when there is no such key or when it holds another kind of value.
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
    /// The whole new text of the file. The changes count as stored from now on,
    static std::string TakeChanges();
    /// unless they are given back, because the disk refused them.
    static void GiveChangesBack();
    /// Takes the values of a text that is newer than the file.
    static void Adopt(const std::string& fileText);
    /// Reads the file again at the next access, for a test that plays a new start.
    static void Forget();
};

} // namespace engine
