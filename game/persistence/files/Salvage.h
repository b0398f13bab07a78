#pragma once

#include "engine/core/Json.h"
#include "game/persistence/files/FileType.h"

#include <string>
#include <vector>

/// The paths of unreadable values in an otherwise intact file, such as "playerDynamic/3/level".
struct WrongValues {
    std::vector<std::string> all;
    std::vector<std::string> lost; ///< The paths whose values nothing could replace.

    /// Returns the text with the wrong values replaced by those in the file's previous copy.
    std::string ReplaceFromCopy(FileType file, const std::string& json);
    /// Keeps a copy of the file as it is, and tells the player. The owner then stores what could be read.
    void KeepFileAndNotify(FileType file) const;
};

/// Reads as much as possible of a file's text, and takes the rest from the file's previous copy.
template <class T> T Salvage(FileType file, const std::string& json, WrongValues& wrong) {
    const auto read = [](const std::string& text, std::vector<std::string>& failed) {
        return engine::FromJsonLeniently<T>(text,
                                            [&](const std::string& path, const char*) { failed.push_back(path); });
    };
    T record = read(json, wrong.all);
    if (wrong.all.empty()) return record;
    return read(wrong.ReplaceFromCopy(file, json), wrong.lost);
}
