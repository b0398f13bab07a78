#pragma once

#include "engine/core/Event.h"

#include <string>

class SaveFile;

enum class SaveFailureReason { DiskFull, WriteErr, NetErr, Other };
enum class LoadFailureReason { NoSave, ReadErr, NetErr, ParseErr, Other };

/// Where save files are kept. Each call ends in one of its two events, at once or frames later.
class SaveBackend {
public:
    virtual ~SaveBackend() = default;

    /// Brings every stored file into memory.
    virtual void Load() = 0;
    /// Brings one file into memory that nobody listed, if it is stored. Throws when it is there but can't be read.
    virtual void LoadFile(SaveFile& file) = 0;
    /// Stores every changed file.
    virtual void Save() = 0;
    virtual void Delete(SaveFile& file) = 0;
    /// Then nothing else is stored in this run either: goods would be kept, and the marks that they were given not.
    virtual bool IsReadOnly() const { return false; }

    engine::Event<> OnLoadSuccess;
    engine::Event<LoadFailureReason, const std::string&> OnLoadFail;
    engine::Event<> OnSaveSuccess;
    engine::Event<SaveFailureReason, const std::string&> OnSaveFail;
};
