#pragma once

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/persistence/files/FileSave.h"

/// Reads and writes the shop's files: deals, sales and emotes are each stored as one JSON record.
namespace ShopFile {

/// Returns nothing if the text isn't a valid record of this type.
template <class T> std::optional<T> Parse(const std::string& json) {
    try {
        return engine::FromJson<T>(json);
    } catch (const std::exception& failure) {
        engine::Log::Warning("A file of the shop can't be read: {}", failure.what());
        return std::nullopt;
    }
}

/// Returns the record from the newest valid copy of the file, or nothing. Throws if the file exists but is unreadable.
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
