#pragma once

#include "game/persistence/saves/SaveBackend.h"

#include <filesystem>
#include <set>

/// Stores each save file as a compressed and encrypted file of the same name in the player's folder.
class LocalBackend : public SaveBackend {
public:
    LocalBackend();

    void Load() override;
    void LoadFile(SaveFile& file) override;
    void Save() override;
    void Delete(SaveFile& file) override;

    /// These convert a save file's JSON to the bytes of its file, and back. `Decode` throws if the bytes are damaged.
    static std::string Encode(const std::string& json);
    static std::string Decode(const std::string& bytes);

protected:
    explicit LocalBackend(std::filesystem::path folder);

private:
    std::filesystem::path PathOf(const SaveFile& file) const;

    struct Batch;
    const std::filesystem::path folder;
    std::set<std::string> unreadable; ///< Files that nothing may replace, because they may be the player's only copies.
};

/// Reads save files from any folder, and stores no changes. What the player does is lost when the game ends.
class ReadOnlyBackend : public LocalBackend {
public:
    ReadOnlyBackend() = default;
    explicit ReadOnlyBackend(std::filesystem::path folder) : LocalBackend(std::move(folder)) {}

    bool IsReadOnly() const override { return true; }
    void Save() override { OnSaveSuccess(); }
    void Delete(SaveFile&) override {}
};
