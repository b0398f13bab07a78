/*
 * Stores settings by name, either in the save file or in the device's prefs. The typed methods go
 * through the templates Get and Set, which ask LivesOnDevice where the key belongs on each call. A
 * key found only on the device is copied into the save file when it is read, and its device copy
 * is deleted once the file is stored. Counters read the old value, compute in a wider type, limit
 * the result and store it the same way.
 */
#include "game/persistence/prefs/NbPrefs.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Prefs.h"
#include "game/persistence/saves/SaveFileManager.h"

#include <set>

using engine::Prefs;

namespace {

std::set<std::string> earlyAccessKeys; ///< Used before the saves were loaded. They stay on the device in this run.

std::vector<std::string> movedKeys; ///< Copied from the device, which keeps them until the saves are stored.

SaveFile& PrefFile() { return SaveFileManager::GetSaveFile(NbPrefs::SaveKey); }
bool SavesAreLoaded() { return SaveFileManager::LoadedStatus() == LoadStatus::Loaded; }

// Has a lasting effect: asking about a key before the saves are loaded ties it to the device for
// this run. The set is checked before the load status, so that a key written early is still found
// in the same place after loading.
bool LivesOnDevice(const std::string& key, bool forcePlayerPrefs) {
    if (forcePlayerPrefs || earlyAccessKeys.contains(key)) return true;
    if (SavesAreLoaded()) return false;
    earlyAccessKeys.insert(key);
    engine::Log::Warning("Flagging key for early access: {}", key);
    return true;
}

// These store and read each type of value on the device.
void SetOnDevice(const std::string& key, std::int32_t value) { Prefs::SetInt(key, value); }
void SetOnDevice(const std::string& key, float value) { Prefs::SetFloat(key, value); }
void SetOnDevice(const std::string& key, const std::string& value) { Prefs::SetText(key, value); }
void SetOnDevice(const std::string& key, bool value) { Prefs::SetInt(key, value ? 1 : 0); }
void SetOnDevice(const std::string& key, const std::vector<std::int32_t>& value) {
    Prefs::SetText(key, NbPrefs::IntArrToStr(value));
}
std::int32_t GetOnDevice(const std::string& key, std::int32_t byDefault) {
    return static_cast<std::int32_t>(Prefs::GetInt(key, byDefault));
}
float GetOnDevice(const std::string& key, float byDefault) {
    return static_cast<float>(Prefs::GetFloat(key, byDefault));
}
std::string GetOnDevice(const std::string& key, const std::string& byDefault) { return Prefs::GetText(key, byDefault); }
bool GetOnDevice(const std::string& key, bool byDefault) { return Prefs::GetInt(key, byDefault ? 1 : 0) == 1; }
std::vector<std::int32_t> GetOnDevice(const std::string& key, const std::vector<std::int32_t>& byDefault) {
    const std::string text = Prefs::GetText(key);
    // An empty array is stored as "[]", so empty text can't mean one and gives the default.
    return text.empty() ? byDefault : NbPrefs::IntArrFromStr(text);
}

// Runs after a save. While the file has unstored changes, it stays subscribed and tries again at
// the next save. Otherwise it deletes the device copies and unsubscribes until Get moves another
// key.
void ForgetMovedKeys() {
    if (PrefFile().IsDirty()) return; // the keys that were moved last may not be stored yet
    for (const std::string& key : movedKeys) Prefs::Delete(key);
    movedKeys.clear();
    SaveFileManager::OnDataSaved.Unsubscribe(&ForgetMovedKeys);
}

template <class T> void Set(const std::string& key, const T& value, bool forcePlayerPrefs) {
    if (LivesOnDevice(key, forcePlayerPrefs)) SetOnDevice(key, value);
    else PrefFile().Set(key, value);
}

template <class T> T Get(const std::string& key, const T& defaultValue, bool forcePlayerPrefs) {
    if (LivesOnDevice(key, forcePlayerPrefs)) return GetOnDevice(key, defaultValue);
    SaveFile& file = PrefFile();
    if (file.IsSet(key)) return file.Get(key, defaultValue);
    // The value may still be on the device. From now on, it is part of the saves.
    const T value = GetOnDevice(key, defaultValue);
    file.Set(key, value);
    // Only a key that is really on the device needs deleting later; otherwise the value was just
    // the default. An empty list means that the handler isn't subscribed, so it is added once for
    // all keys moved until the next cleanup.
    if (Prefs::Has(key)) {
        if (movedKeys.empty()) SaveFileManager::OnDataSaved.Subscribe(&ForgetMovedKeys);
        movedKeys.push_back(key);
    }
    return value;
}

/// Sums in `T` itself could overflow.
template <class T> using Wide = std::conditional_t<std::is_integral_v<T>, std::int64_t, double>;

template <class T> T Read(const std::string& key, T defaultValue) { return Get<T>(key, defaultValue, false); }

// Limits before the cast, so that the result fits T: for 2147483647 + 1, 2147483648 arrives here
// and 2147483647 is stored. If minValue is above maxValue, minValue wins.
template <class T> T StoreClamped(const std::string& key, Wide<T> value, T minValue, T maxValue) {
    Set(key, static_cast<T>(std::max<Wide<T>>(minValue, std::min<Wide<T>>(value, maxValue))), false);
    return Read<T>(key, 0);
}

// Takes off or adds whole periods until the value is in range. With limits 0 and 10, 23 is 13 too
// high, which needs 2 periods of 10 and gives 3; -4 gives 6. 20 gives 10 and not 0, because no
// more periods are taken than necessary. Equal or reversed limits skip this, which avoids a
// division by zero.
template <class T> T StoreWrapped(const std::string& key, Wide<T> value, T minValue, T maxValue) {
    const Wide<T> period = Wide<T>(maxValue) - Wide<T>(minValue);
    if (period > 0 && value > maxValue) value -= period * std::ceil((value - maxValue) / static_cast<double>(period));
    else if (period > 0 && value < minValue)
        value += period * std::ceil((minValue - value) / static_cast<double>(period));
    return StoreClamped<T>(key, value, minValue, maxValue);
}

} // namespace

std::int32_t NbPrefs::GetInt(const std::string& key, std::int32_t defaultValue, bool forcePlayerPrefs) {
    return Get(key, defaultValue, forcePlayerPrefs);
}
float NbPrefs::GetFloat(const std::string& key, float defaultValue, bool forcePlayerPrefs) {
    return Get(key, defaultValue, forcePlayerPrefs);
}
std::string NbPrefs::GetString(const std::string& key, const std::string& defaultValue, bool forcePlayerPrefs) {
    return Get(key, defaultValue, forcePlayerPrefs);
}
bool NbPrefs::GetBool(const std::string& key, bool defaultValue, bool forcePlayerPrefs) {
    return Get(key, defaultValue, forcePlayerPrefs);
}
std::vector<std::int32_t> NbPrefs::GetIntArr(const std::string& key, std::size_t defaultLen, std::int32_t defaultVal,
                                             bool forcePlayerPrefs) {
    return Get(key, std::vector<std::int32_t>(defaultLen, defaultVal), forcePlayerPrefs);
}

void NbPrefs::SetInt(const std::string& key, std::int32_t value, bool forcePlayerPrefs) {
    Set(key, value, forcePlayerPrefs);
}
void NbPrefs::SetFloat(const std::string& key, float value, bool forcePlayerPrefs) {
    Set(key, value, forcePlayerPrefs);
}
void NbPrefs::SetString(const std::string& key, const std::string& value, bool forcePlayerPrefs) {
    Set(key, value, forcePlayerPrefs);
}
void NbPrefs::SetBool(const std::string& key, bool value, bool forcePlayerPrefs) { Set(key, value, forcePlayerPrefs); }
void NbPrefs::SetIntArr(const std::string& key, const std::vector<std::int32_t>& value, bool forcePlayerPrefs) {
    Set(key, value, forcePlayerPrefs);
}

std::int64_t NbPrefs::GetDate(const std::string& key, std::int64_t defaultTicks) {
    const std::string text = GetString(key);
    // Reading a missing key may have just stored empty text, so the default date is written over
    // it. This call returns the default in full, later ones only what the text keeps of it.
    if (text.empty()) {
        SetDate(key, defaultTicks);
        return defaultTicks;
    }
    try {
        engine::DateTime date;
        date.FromText(text);
        return date.ticks;
    } catch (const std::exception& failure) {
        engine::Log::Error("Error parsing saved date for key {}: {}\n{}", key, text, failure.what());
        // The unreadable text stays stored, so later reads log the error again until a new date is
        // set.
        return defaultTicks;
    }
}

void NbPrefs::SetDate(const std::string& key, std::int64_t ticks) { SetString(key, engine::DateTime{ticks}.ToText()); }

// Looks at the device first, as a key may still wait there to be moved. Once the saves are loaded,
// a key that was merely read also counts, because Get stored its default.
bool NbPrefs::HasKey(const std::string& key, bool forcePlayerPrefs) {
    if (Prefs::Has(key)) return true;
    if (forcePlayerPrefs || earlyAccessKeys.contains(key)) return false;
    if (SavesAreLoaded()) return PrefFile().IsSet(key);
    engine::Log::Warning("Checking key for early access: {}", key); // checking doesn't decide where the key is stored
    return false;
}

void NbPrefs::DeleteKey(const std::string& key, bool forcePlayerPrefs) {
    if (!LivesOnDevice(key, forcePlayerPrefs)) PrefFile().Delete(key);
    // The device copy has to go too, or the next Get would move it back into the saves.
    Prefs::Delete(key);
}

void NbPrefs::DeleteAll() {
    // These are the same prefs that AccountPrefs writes to.
    Prefs::DeleteAll();
    if (SavesAreLoaded()) SaveFileManager::DeleteFile(PrefFile());
}

bool NbPrefs::Toggle(const std::string& key, bool defaultValue) {
    SetBool(key, !GetBool(key, defaultValue));
    return GetBool(key);
}

template <class T> T NbPrefs::Increment(const std::string& key, T amount, T minValue, T maxValue, T defaultValue) {
    // Widened before adding, as the sum may exceed T. A missing key starts from defaultValue: with
    // a default of 5 and an amount of 1, the first call returns 6 if the limits allow it.
    return StoreClamped<T>(key, Wide<T>(Read(key, defaultValue)) + amount, minValue, maxValue);
}
template <class T>
T NbPrefs::IncrementWrapping(const std::string& key, T amount, T minValue, T maxValue, T defaultValue) {
    return StoreWrapped<T>(key, Wide<T>(Read(key, defaultValue)) + amount, minValue, maxValue);
}
template <class T> T NbPrefs::Decrement(const std::string& key, T amount, T minValue, T maxValue) {
    // There is no default to pass here: a missing key starts from 0.
    return StoreClamped<T>(key, Wide<T>(Read<T>(key, 0)) - amount, minValue, maxValue);
}
template <class T> T NbPrefs::DecrementWrapping(const std::string& key, T amount, T minValue, T maxValue) {
    return StoreWrapped<T>(key, Wide<T>(Read<T>(key, 0)) - amount, minValue, maxValue);
}

// The header only declares these templates, so callers can link just the types listed here.
template std::int32_t NbPrefs::Increment(const std::string&, std::int32_t, std::int32_t, std::int32_t, std::int32_t);
template std::int32_t NbPrefs::IncrementWrapping(const std::string&, std::int32_t, std::int32_t, std::int32_t,
                                                 std::int32_t);
template std::int32_t NbPrefs::Decrement(const std::string&, std::int32_t, std::int32_t, std::int32_t);
template std::int32_t NbPrefs::DecrementWrapping(const std::string&, std::int32_t, std::int32_t, std::int32_t);
template float NbPrefs::Increment(const std::string&, float, float, float, float);
template float NbPrefs::IncrementWrapping(const std::string&, float, float, float, float);
template float NbPrefs::Decrement(const std::string&, float, float, float);
template float NbPrefs::DecrementWrapping(const std::string&, float, float, float);

std::string NbPrefs::IntArrToStr(const std::vector<std::int32_t>& values) {
    return fmt::format("[{}]", fmt::join(values, ","));
}

std::vector<std::int32_t> NbPrefs::IntArrFromStr(const std::string& text) {
    std::string elements;
    for (const char letter : text)
        if (letter != '[' && letter != ']') elements += letter;
    if (elements.empty()) return {};
    std::vector<std::int32_t> values;
    for (const std::string_view element : engine::text::Split(elements, ',')) {
        std::int32_t value = 0;
        const std::string_view digits = engine::text::Trim(element);
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
        // The whole element must be a number that fits: "12a", "+5" and "3000000000" become 0.
        // Storing a 0 also keeps the later elements at their index.
        values.push_back(error == std::errc() && end == digits.data() + digits.size() ? value : 0);
    }
    return values;
}
