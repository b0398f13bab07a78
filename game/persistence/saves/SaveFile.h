#pragma once

#include "engine/core/Fields.h"

#include <map>
#include <memory>
#include <string>

/// One named file of saved values: settings of the player, progress of quests and the like. All of it is in memory;
/// `SaveFileManager` loads it and brings changes to the disk.
///
/// A value can be whatever describes itself: numbers, texts, lists, maps, records.
class SaveFile {
public:
    /// A file in memory only is usable from the first frame on, and never stored.
    explicit SaveFile(std::string fileName, bool cacheOnly = false);
    ~SaveFile();

    const std::string FileName;
    const bool CacheOnly;

    /// The default is the answer while the saves aren't loaded, when there is no such key, or another kind of value.
    template <class T> T Get(const std::string& key, T defaultValue) const {
        T value{};
        return Read(key, [&](engine::Fields& f) { f.Visit(value); }) ? value : defaultValue;
    }
    std::string Get(const std::string& key, const char* defaultValue) const {
        return Get(key, std::string(defaultValue));
    }
    /// Refused, with an error in the log, while the saves aren't loaded.
    template <class T> void Set(const std::string& key, const T& value, bool forceSave = false) {
        // A writer leaves what it visits as it is.
        Write(
            key, [&](engine::Fields& f) { f.Visit(const_cast<T&>(value)); }, forceSave);
    }
    void Set(const std::string& key, const char* value, bool forceSave = false) {
        Set(key, std::string(value), forceSave);
    }
    bool IsSet(const std::string& key) const;
    void Delete(const std::string& key);

    /// The whole content as one JSON object, and back. Throws when the text isn't one.
    std::string ToJson() const;
    void OverwriteWithJson(const std::string& json);
    /// The same with its subfiles: what the text lacks is gone.
    void ReplaceWithJson(const std::string& json);

    /// Changed since it was last handed to the disk.
    bool IsDirty() const { return dirty; }
    void MarkDirty();
    void MarkClean() { dirty = false; }

    /// A file inside this one, stored with it. Subfiles have none of their own: the answer is then none.
    SaveFile* Subfile(const std::string& name);
    void DeleteSubfile(const std::string& name);
    /// The subfile that was written last; empty when there was none.
    std::string MostRecentSubfile() const;

    /// Brings changed subfiles into the content, before it is stored.
    void PackSubfiles();
    void UnpackSubfiles();

private:
    bool IsSafeOp() const;
    bool Read(const std::string& key, const std::function<void(engine::Fields&)>& read) const;
    void Write(const std::string& key, const std::function<void(engine::Fields&)>& write, bool forceSave);

    class Content;
    std::unique_ptr<Content> content;
    std::map<std::string, std::unique_ptr<SaveFile>> subfiles;
    SaveFile* parent = nullptr;
    bool dirty = false;
};
