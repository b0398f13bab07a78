#include "game/persistence/PendingSaves.h"

#include "engine/scene/Loop.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/saves/SaveFileManager.h"

void PendingSaves::Flush() {
    UserData::WritePendingSave();
    FileSave::FlushSaveQueue();
    SaveFileManager::FlushChanges();
}

void PendingSaves::Finish() {
    UserData::WritePendingSave();
    FileSave::Finish();
    SaveFileManager::StartSaving();
    DiskWriter::Finish();
}

namespace {
const bool everyFrame = [] {
    engine::Loop::Add(engine::Loop::Phase::Save, [] {
        if (engine::Loop::IsQuitting()) PendingSaves::Finish();
        else PendingSaves::Flush();
    });
    return true;
}();
} // namespace
