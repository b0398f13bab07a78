#pragma once

#include "game/persistence/saves/SaveBackend.h"

#include <set>

/// Keeps each save file as one compressed and encrypted file of the same name in the player's folder.
class LocalBackend : public SaveBackend {
public:
    void Load() override;
    void LoadFile(SaveFile& file) override;
    void Save() override;
    void Delete(SaveFile& file) override;

    /// A save file's JSON as the bytes of its file, and back. The second throws when they are damaged.
    static std::string Encode(const std::string& json);
    static std::string Decode(const std::string& bytes);

private:
    struct Batch;
    std::set<std::string> unreadable; ///< Their files are the player's only ones: nothing may replace them.
};

/// Reads the same files and never writes: what the player does is forgotten when the game ends.
class ReadOnlyBackend : public LocalBackend {
public:
    void Save() override { OnSaveSuccess(); }
    void Delete(SaveFile&) override {}
};
