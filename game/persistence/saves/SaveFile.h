#pragma once

#include "engine/core/Fields.h"

#include <map>
#include <memory>
#include <string>

/// A named file of saved values, such as the player's settings or the progress of quests. All of it is in memory.
/// `SaveFileManager` loads it, and writes changes to the disk.
///
/// A value can have any type that `engine::Fields` can describe: numbers, strings, lists, maps, records.
class SaveFile {
public:
    /// A file that is only in memory can be used from the first frame on, and is never stored.
    explicit SaveFile(std::string fileName, bool cacheOnly = false);
    ~SaveFile();

    const std::string FileName;
    const bool CacheOnly;

    /// Returns the default if the file can't be used yet, or if the key is missing or has another type of value.
    template <class T> T Get(const std::string& key, T defaultValue) const {
        T value{};
        return Read(key, [&](engine::Fields& f) { f.Visit(value); }) ? value : defaultValue;
    }
    std::string Get(const std::string& key, const char* defaultValue) const {
        return Get(key, std::string(defaultValue));
    }
    /// If the file can't be used yet, this only logs an error.
    template <class T> void Set(const std::string& key, const T& value, bool forceSave = false) {
        // Writing doesn't change the value.
        Write(
            key, [&](engine::Fields& f) { f.Visit(const_cast<T&>(value)); }, forceSave);
    }
    void Set(const std::string& key, const char* value, bool forceSave = false) {
        Set(key, std::string(value), forceSave);
    }
    bool IsSet(const std::string& key) const;
    void Delete(const std::string& key);

    /// These convert the whole content to a JSON object, and back. `OverwriteWithJson` throws if the text isn't one.
    std::string ToJson() const;
    void OverwriteWithJson(const std::string& json);
    /// Like `OverwriteWithJson`, but also replaces the subfiles, and removes those that the text doesn't contain.
    void ReplaceWithJson(const std::string& json);

    /// Returns whether the file has changed since it was last passed to the disk.
    bool IsDirty() const { return dirty; }
    void MarkDirty();
    void MarkClean() { dirty = false; }

    /// Returns a file inside this one, which is stored with it. Returns nullptr if this file is itself a subfile.
    SaveFile* Subfile(const std::string& name);
    void DeleteSubfile(const std::string& name);
    /// Returns the name of the subfile that was written last, or an empty string.
    std::string MostRecentSubfile() const;

    /// Writes changed subfiles into the content, before it is stored.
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
