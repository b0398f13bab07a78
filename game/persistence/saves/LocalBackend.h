#pragma once

#include "game/persistence/saves/SaveBackend.h"

#include <filesystem>
#include <set>

/// Keeps each save file as one compressed and encrypted file of the same name on this device.
class LocalBackend : public SaveBackend {
public:
    /// Below the player's data folder, unless another one is named.
    explicit LocalBackend(std::filesystem::path folder = {});

    void Load() override;
    void LoadFile(SaveFile& file) override;
    void Save() override;
    void Delete(SaveFile& file) override;

private:
    struct Batch;
    std::filesystem::path PathOf(const SaveFile& file) const;
    std::filesystem::path folder;
    std::set<std::string> unreadable; ///< Their files are the player's only ones: nothing may replace them.
};

/// Reads the files of a folder and never writes: what the player does is forgotten when the game ends.
class ReadOnlyBackend : public LocalBackend {
public:
    using LocalBackend::LocalBackend;
    void Save() override { OnSaveSuccess(); }
    void Delete(SaveFile&) override {}
};
