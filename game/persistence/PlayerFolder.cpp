#include "game/persistence/PlayerFolder.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "engine/platform/FolderLock.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Prefs.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/files/Journal.h"
#include "game/persistence/saves/SaveFileManager.h"

#include <optional>

using engine::Folders;
using engine::Prefs;
using PlayerFolder::State;

namespace {

std::optional<engine::FolderLock> lock;
State state = State::Ready;

State Claim() {
    if (lock.emplace(Folders::Data()).IsHeldElsewhere()) return State::InUse;
    if (!engine::CanWriteIn(Folders::Data()) || !engine::CanWriteIn(Folders::Cache())) return State::Unwritable;
    try {
        Journal::Replay();
    } catch (const std::exception& failure) {
        engine::Log::Error("The last save can't be finished: {}", failure.what());
        return State::Unreadable;
    }
    if (const auto newer = Journal::Unwritten(Prefs::Path())) Prefs::Adopt(*newer);
    return State::Ready;
}

} // namespace

void PlayerFolder::Open() {
    Prefs::Forget();
    state = Claim();
}

void PlayerFolder::Wipe() {
    if (state == State::InUse) throw std::runtime_error("Another game is using the player's folder");
    state = State::Wiped;
    FileSave::DeleteAllSavedPlayerFiles();
    SaveFileManager::DeleteAllFiles();
    DiskWriter::Delete(Prefs::Path());
}

void PlayerFolder::Close() { lock.reset(); }
State PlayerFolder::GetState() { return state; }
