/*
 * Holds a save file's values as parsed JSON by key, and refuses reads and writes until the
 * manager's load state allows them. In memory a subfile is a `SaveFile` of its own, but it is
 * stored as a text value of its parent: `PackSubfiles` writes these texts and `UnpackSubfiles`
 * rebuilds the objects. Changes mark the file and its parent dirty, which is how the manager
 * notices them. `PackSubfiles` must run before `ToJson`, or the text lacks the latest changes of
 * the subfiles.
 */
#include "game/persistence/saves/SaveFile.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/persistence/saves/SaveFileManager.h"

#include <nlohmann/json.hpp>

using json = nlohmann::ordered_json;

namespace {
constexpr const char* subfileList = "SubfileList";
constexpr const char* olderSubfiles = "Subfiles"; // the older format: a map of all subfiles' texts by name
constexpr const char* mostRecentSubfile = "mostRecentSubfileChanged";
std::string SubfileKey(const std::string& name) { return "Subfile_" + name; }
} // namespace

/// The values by key. They are already parsed, so reading one doesn't parse the others.
class SaveFile::Content {
public:
    std::map<std::string, json> values;
};

SaveFile::SaveFile(std::string fileName, bool cacheOnly)
    : FileName(std::move(fileName)), CacheOnly(cacheOnly), content(std::make_unique<Content>()) {}
// Defined here because `Content` is incomplete in the header, and `unique_ptr` needs the whole
// type to delete it.
SaveFile::~SaveFile() = default;

bool SaveFile::IsSafeOp() const {
    // A subfile follows the rules of its parent, because `AllowOps` is asked for the name of the
    // stored file.
    const SaveFile& stored = parent != nullptr ? *parent : *this;
    const LoadStatus status = SaveFileManager::LoadedStatus();
    if (stored.CacheOnly || status == LoadStatus::Loaded) return true;
    if (status == LoadStatus::Loading && SaveFileManager::AllowOps(stored.FileName)) return true;
    engine::Log::Error("Early operation - {}", FileName);
    return false;
}

bool SaveFile::Read(const std::string& key, const std::function<void(engine::Fields&)>& read) const {
    if (!IsSafeOp()) {
        engine::Log::Error("Unsafe load attempt - {}", key);
        return false;
    }
    const auto found = content->values.find(key);
    // A stored null counts as missing here, although `IsSet` returns true for it.
    if (found == content->values.end() || found->second.is_null()) return false;
    try {
        engine::JsonReader reader(found->second);
        read(reader.Root());
        return true;
    } catch (const std::exception& failure) {
        engine::Log::Error("{} of {} has another type of value: {}", key, FileName, failure.what());
        return false;
    }
}

void SaveFile::Write(const std::string& key, const std::function<void(engine::Fields&)>& write, bool forceSave) {
    if (!IsSafeOp()) {
        engine::Log::Error("Unsafe save attempt - {}", key);
        return;
    }
    engine::JsonWriter writer;
    write(writer.Root());
    // A new key starts as null, so the first write of another value counts as a change. Writing an
    // equal value leaves the file clean.
    json& value = content->values[key];
    if (value != writer.Tree()) {
        value = writer.Tree();
        MarkDirty();
        if (parent != nullptr) parent->Set(mostRecentSubfile, FileName);
    }
    if (forceSave) SaveFileManager::SaveNow();
}

bool SaveFile::IsSet(const std::string& key) const { return content->values.contains(key); }

void SaveFile::Delete(const std::string& key) {
    if (content->values.erase(key) > 0) MarkDirty();
}

std::string SaveFile::ToJson() const {
    // Invalid UTF-8 is replaced, because by default `dump` would throw and the whole file couldn't
    // be stored.
    return json(content->values).dump(-1, ' ', false, json::error_handler_t::replace);
}

void SaveFile::OverwriteWithJson(const std::string& text) {
    // Parsed into a separate value first, so that damaged text throws before the present values
    // are touched.
    const json whole = json::parse(text);
    if (!whole.is_object()) throw std::invalid_argument("the content of " + FileName + " isn't a JSON object");
    content->values = whole.get<std::map<std::string, json>>();
    MarkDirty();
}

void SaveFile::ReplaceWithJson(const std::string& text) {
    OverwriteWithJson(text);
    // This ends the life of all subfiles, so pointers that `Subfile` returned earlier must not be
    // used afterwards.
    subfiles.clear();
    UnpackSubfiles();
}

void SaveFile::MarkDirty() {
    dirty = true;
    if (parent != nullptr) parent->dirty = true;
}

// ---------------------------------------------------------------- subfiles

SaveFile* SaveFile::Subfile(const std::string& name) {
    if (parent != nullptr) {
        engine::Log::Error("Cannot create subfile of subfile!");
        return nullptr;
    }
    std::unique_ptr<SaveFile>& subfile = subfiles[name];
    if (!subfile) {
        subfile = std::make_unique<SaveFile>(name, CacheOnly);
        subfile->parent = this;
        subfile->MarkDirty();
    }
    return subfile.get();
}

void SaveFile::DeleteSubfile(const std::string& name) {
    if (subfiles.erase(name) == 0) return;
    Delete(SubfileKey(name));
    // Needed for a subfile that was never packed: it has no key yet, so `Delete` finds nothing to
    // mark.
    MarkDirty();
}

std::string SaveFile::MostRecentSubfile() const { return Get(mostRecentSubfile, ""); }

void SaveFile::PackSubfiles() {
    // An existing list is rewritten even without subfiles, so that the last deleted one disappears
    // from it.
    if (subfiles.empty() && !content->values.contains(subfileList)) return;
    json names = json::array();
    for (const auto& [name, subfile] : subfiles) {
        // An empty subfile isn't listed, so it doesn't come back after loading.
        if (subfile->content->values.empty()) continue;
        names.push_back(name);
        if (subfile->dirty) content->values[SubfileKey(name)] = subfile->ToJson();
        subfile->dirty = false;
    }
    content->values[subfileList] = names;
}

void SaveFile::UnpackSubfiles() {
    // Converts the older map. For example, {"a": "{}", "b": ""} becomes the key `Subfile_a` and
    // the list ["a"].
    if (IsSet(olderSubfiles)) {
        std::vector<std::string> names;
        for (const auto& [name, text] : Get(olderSubfiles, std::map<std::string, std::string>())) {
            if (text.empty()) continue;
            names.push_back(name);
            Set(SubfileKey(name), text);
        }
        Set(subfileList, names);
        Delete(olderSubfiles);
    }
    // Taken after the conversion, which has to be stored. Creating and filling the subfiles below
    // also marks this file dirty, but that is no change, so the flag is put back.
    const bool wasDirty = dirty;
    for (const auto& name : Get(subfileList, std::vector<std::string>())) {
        Subfile(name)->OverwriteWithJson(Get(SubfileKey(name), "{}"));
        Subfile(name)->dirty = false;
    }
    dirty = wasDirty;
}
