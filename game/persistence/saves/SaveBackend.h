#pragma once

#include "engine/core/Event.h"

#include <string>

class SaveFile;

enum class SaveFailureReason { DiskFull, WriteErr, NetErr, Other };
enum class LoadFailureReason { NoSave, ReadErr, NetErr, ParseErr, Other };

/// Stores the save files. `Load` and `Save` each end by raising one of their two events, at once or frames later.
class SaveBackend {
public:
    virtual ~SaveBackend() = default;

    /// Loads the stored files into memory.
    virtual void Load() = 0;
    /// Loads a file if it is stored. May throw if the disk fails.
    virtual void LoadFile(SaveFile& file) = 0;
    /// Stores the changed files.
    virtual void Save() = 0;
    virtual void Delete(SaveFile& file) = 0;
    /// Returns whether this backend stores no changes. The game then saves nothing at all: if it only saved the
    /// player's other data, they would keep claimed goods and could claim them again after a restart.
    virtual bool IsReadOnly() const { return false; }

    engine::Event<> OnLoadSuccess;
    engine::Event<LoadFailureReason, const std::string&> OnLoadFail;
    engine::Event<> OnSaveSuccess;
    engine::Event<SaveFailureReason, const std::string&> OnSaveFail;
};
