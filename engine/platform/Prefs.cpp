#include "engine/platform/Prefs.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"

#include <nlohmann/json.hpp>
#include <optional>

namespace engine {
namespace {

using Json = nlohmann::json;
std::optional<Json> loaded;

std::filesystem::path Path() { return Folders::Data() / "prefs.json"; }

Json Read() {
    const FileContent file = ReadFile(Path());
    Json values = Json::parse(file.bytes, nullptr, false);
    if (values.is_object()) return values;
    const Json previous = Json::parse(ReadFile(PreviousPath(Path())).bytes, nullptr, false);
    if (file.status != FileContent::Status::Missing)
        Log::Error("The settings of this device can't be read, {}. The old file is {}",
                   previous.is_object() ? "the ones before are used" : "they start anew", SetAside(Path()).string());
    return previous.is_object() ? previous : Json::object();
}

Json& Values() {
    if (!loaded) loaded = Read();
    return *loaded;
}

/// What a full disk refuses stays in memory and goes with the next change.
void Save() {
    try {
        WriteFile(Path(), Values().dump(1, ' ', false, Json::error_handler_t::replace), PreviousCopy::Keep);
    } catch (const std::exception& failure) {
        Log::Warning("The settings of this device aren't stored: {}", failure.what());
    }
}

void Set(const std::string& key, Json value) {
    Json& present = Values()[key];
    // Saves the disk. The file doesn't say whether a whole number has a sign, so the types needn't be the same.
    if (present == value && present.is_number_float() == value.is_number_float()) return;
    present = std::move(value);
    Save();
}

const Json* Find(const std::string& key, Json::value_t type) {
    const auto found = Values().find(key);
    return found != Values().end() && found->type() == type ? &*found : nullptr;
}

} // namespace

bool Prefs::Has(const std::string& key) { return Values().contains(key); }

std::int64_t Prefs::GetInt(const std::string& key, std::int64_t byDefault) {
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
    if (Values().erase(key) > 0) Save();
}
void Prefs::DeleteAll() {
    if (Values().empty()) return;
    Values() = Json::object();
    Save();
}
void Prefs::Forget() { loaded.reset(); }

} // namespace engine
