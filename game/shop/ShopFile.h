#pragma once

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/persistence/files/FileSave.h"

/// The shop's files: deals, sales and emotes each keep one record as JSON.
namespace ShopFile {

/// None when the text is no such record.
template <class T> std::optional<T> Parse(const std::string& json) {
    try {
        return engine::FromJson<T>(json);
    } catch (const std::exception& failure) {
        engine::Log::Warning("A file of the shop can't be read: {}", failure.what());
        return std::nullopt;
    }
}

/// The newest copy that can be read, or none. Throws when the disk withholds the file.
template <class T> std::optional<T> Load(FileType file) {
    const auto newest = FileLoad::LoadString(file);
    if (!newest) return std::nullopt;
    if (auto record = Parse<T>(*newest)) return record;
    const auto previous = FileLoad::LoadPreviousCopy(file);
    return previous ? Parse<T>(*previous) : std::nullopt;
}

inline void Save(FileType file, std::string json) {
    FileSave::Save(file, std::move(json));
    FileSave::OnUploadRequested(file);
}

} // namespace ShopFile
