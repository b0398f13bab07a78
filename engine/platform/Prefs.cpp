/*
 * Keeps named numbers and strings in memory as one JSON object, and turns it into the text of a
 * settings file and back. The getters and setters go through `Values`, which on first access fills
 * `loaded` from the file, else from the previous file, else with an empty object. Setters only
 * raise `changed`. `TakeChanges` lowers it and returns the text with a checksum, and the caller,
 * who does the writing, raises it again with `GiveChangesBack` if that fails.
 */
#include "engine/platform/Prefs.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"

#include <nlohmann/json.hpp>
#include <optional>
#include <zlib.h>

namespace engine {
namespace {

using Json = nlohmann::json;
// Empty before the first access, after `Forget`, and after `Adopt` was given damaged text. The
// next access then reads the file.
std::optional<Json> loaded;
bool changed = false;

/// The file contains a checksum, since damage may leave valid JSON. Files of older versions have none.
constexpr const char* checksumKey = "#checksum";

std::string Dump(const Json& values) { return values.dump(1, ' ', false, Json::error_handler_t::replace); }

// Covers the dumped values rather than the file's bytes, so `values` must not contain the checksum
// itself.
std::uint64_t Checksum(const Json& values) {
    const std::string text = Dump(values);
    return crc32_z(0, reinterpret_cast<const Bytef*>(text.data()), text.size());
}

/// Returns nothing if the text is damaged.
std::optional<Json> Parse(const std::string& text) {
    // With `false`, a syntax error doesn't throw but gives a discarded value, which fails the
    // object test below.
    Json values = Json::parse(text, nullptr, false);
    if (!values.is_object()) return std::nullopt;
    const Json checksum = values.value(checksumKey, Json());
    // The key must be erased before the checksum is computed. If there was none to erase, the
    // values are accepted unchecked.
    if (values.erase(checksumKey) > 0 && checksum != Checksum(values)) return std::nullopt;
    return values;
}

Json Read() {
    const FileContent file = ReadFile(Prefs::Path());
    if (auto values = Parse(file.bytes)) return std::move(*values);
    const auto previous = Parse(ReadFile(PreviousPath(Prefs::Path())).bytes);
    // A missing file is normal, as on the first start, and isn't reported. Otherwise the damaged
    // file is moved while the message's arguments are evaluated, so the move depends on this call.
    if (file.status != FileContent::Status::Missing)
        Log::Error("The settings of this device can't be read: {}. The damaged file is now {}",
                   previous ? "using the previous ones" : "using the defaults", MoveAside(Prefs::Path()).string());
    return previous.value_or(Json::object());
}

Json& Values() {
    if (!loaded) loaded = Read();
    return *loaded;
}

void Set(const std::string& key, Json value) {
    // A new key starts as null, which equals no number or string, so its first value is always
    // stored.
    Json& present = Values()[key];
    // Don't write an equal value. Signed and unsigned integers may be equal: the file doesn't distinguish them.
    if (present == value && present.is_number_float() == value.is_number_float()) return;
    present = std::move(value);
    changed = true;
}

const Json* Find(const std::string& key, Json::value_t type) {
    const auto found = Values().find(key);
    return found != Values().end() && found->type() == type ? &*found : nullptr;
}

} // namespace

bool Prefs::Has(const std::string& key) { return Values().contains(key); }

std::int64_t Prefs::GetInt(const std::string& key, std::int64_t byDefault) {
    // `Find` wants one exact type, but an integer has two: 5 is signed when `SetInt` stores it,
    // and unsigned once parsed from the file.
    const auto found = Values().find(key);
    return found != Values().end() && found->is_number_integer() ? found->get<std::int64_t>() : byDefault;
}
double Prefs::GetFloat(const std::string& key, double byDefault) {
    const Json* found = Find(key, Json::value_t::number_float);
    return found != nullptr ? found->get<double>() : byDefault;
}
std::string Prefs::GetText(const std::string& key, const std::string& byDefault) {
    const Json* found = Find(key, Json::value_t::string);
    return found != nullptr ? found->get<std::string>() : byDefault;
}

void Prefs::SetInt(const std::string& key, std::int64_t value) { Set(key, value); }
void Prefs::SetFloat(const std::string& key, double value) { Set(key, value); }
void Prefs::SetText(const std::string& key, const std::string& value) { Set(key, value); }

void Prefs::Delete(const std::string& key) {
    if (Values().erase(key) > 0) changed = true;
}
void Prefs::DeleteAll() {
    if (Values().empty()) return;
    Values() = Json::object();
    changed = true;
}

std::filesystem::path Prefs::Path() { return Folders::Data() / "prefs.json"; }
bool Prefs::HasChanges() { return changed; }

std::string Prefs::TakeChanges() {
    changed = false;
    // Works on a copy, so that the checksum never shows up among the live values.
    Json values = Values();
    values[checksumKey] = Checksum(Values());
    return Dump(values);
}

void Prefs::GiveChangesBack() { changed = true; }
void Prefs::Adopt(const std::string& fileText) { loaded = Parse(fileText); }

void Prefs::Forget() {
    loaded.reset();
    changed = false;
}

} // namespace engine
