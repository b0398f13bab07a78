#include "game/persistence/PendingSaves.h"

#include "engine/scene/Loop.h"
#include "game/core/bundles/AssetManager.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/saves/SaveFileManager.h"

engine::Event<> PendingSaves::OnCollect;

namespace {

/// Without its catalogs the game would take the player's cards for unknown and write that down.
bool AreBlocked() { return AssetManager::BlockAllSaves; }

void Collect() {
    PendingSaves::OnCollect();
    UserData::WritePendingSave();
}

} // namespace

void PendingSaves::Flush() {
    if (AreBlocked()) return;
    Collect();
    FileSave::FlushSaveQueue();
    SaveFileManager::FlushChanges();
}

void PendingSaves::Finish() {
    if (AreBlocked()) return;
    Collect();
    FileSave::Finish();
    SaveFileManager::StartSaving();
    DiskWriter::Finish();
}

namespace {
const bool everyFrame = [] {
    engine::Loop::Add(engine::Loop::Phase::Save, [] {
        if (!engine::Loop::IsQuitting()) return PendingSaves::Flush();
        if (FileSave::IsDownloading()) FileSave::EndDownload(false); // it won't end any more
        PendingSaves::Finish();
    });
    return true;
}();
} // namespace
