#pragma once

#include "engine/core/Json.h"
#include "game/persistence/files/FileType.h"

#include <string>
#include <vector>

/// The values of a whole file that are of the wrong kind, by their paths, such as "cards/3/level".
struct WrongValues {
    std::vector<std::string> all;
    std::vector<std::string> lost; ///< Those of them that nothing could replace.

    /// The text with what the file's previous copy has in their places.
    std::string ReplaceFromCopy(FileType file, const std::string& json);
    /// Keeps the file as it is, and tells the player. Its owner then stores what was saved of it.
    void KeepFileAndNotify(FileType file) const;
};

/// Reads what can be read of a file's text, and takes the rest from its previous copy.
template <class T> T Salvage(FileType file, const std::string& json, WrongValues& wrong) {
    const auto read = [](const std::string& text, std::vector<std::string>& failed) {
        return engine::FromJsonLeniently<T>(text,
                                            [&](const std::string& path, const char*) { failed.push_back(path); });
    };
    T record = read(json, wrong.all);
    if (wrong.all.empty()) return record;
    return read(wrong.ReplaceFromCopy(file, json), wrong.lost);
}
