#include "game/persistence/PendingSaves.h"

#include "engine/core/Time.h"
#include "engine/platform/Prefs.h"
#include "engine/scene/Loop.h"
#include "game/core/bundles/AssetManager.h"
#include "game/persistence/PlayerFolder.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/files/SaveProblems.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/saves/SaveFileManager.h"

using engine::Clock;
using engine::Prefs;

engine::Event<> PendingSaves::OnCollect;

namespace {

constexpr double secondsUntilRetry = 5;

std::optional<double> retryAt; ///< Only set if the last commit failed.

/// Returns whether nothing may be saved, for example because a required catalog is missing.
bool AreBlocked() {
    return AssetManager::BlockAllSaves || SaveFileManager::IsReadOnly() ||
           PlayerFolder::GetState() != PlayerFolder::State::Ready;
}

void Collect() {
    PendingSaves::OnCollect();
    UserData::WritePendingSave();
}

void AddPrefs() {
    if (!Prefs::HasChanges()) return;
    DiskWriter::Add(
        {.path = Prefs::Path(), .text = Prefs::TakeChanges(), .done = [](DiskWriter::Job&, const std::string& failure) {
             if (!failure.empty()) Prefs::GiveChangesBack();
         }});
}

void Committed(bool allSafe) {
    if (allSafe) {
        retryAt.reset();
        SaveProblems::Solved(SaveProblem::Kind::NotSaved);
    } else {
        retryAt = Clock::SteadySeconds() + secondsUntilRetry;
        SaveProblems::Report(SaveProblem::Kind::NotSaved, {});
    }
}

/// Passes all changes to the disk as one commit. Returns false if some of them had to be left out.
bool Commit() {
    FileSave::FlushSaveQueue();
    AddPrefs();
    SaveFileManager::StartSaving();
    DiskWriter::Commit(&Committed);
    return !FileSave::HasUnstoredTexts() && !SaveFileManager::HasDirtyFiles();
}

} // namespace

void PendingSaves::Flush() {
    DiskWriter::NotifyOwners();
    if (AreBlocked()) return;
    Collect();
    if (DiskWriter::IsBusy() || (retryAt && Clock::SteadySeconds() < *retryAt)) return;
    if (FileSave::IsSaveDue() || Prefs::HasChanges() || SaveFileManager::IsSaveDue()) Commit();
}

bool PendingSaves::Finish() {
    DiskWriter::Finish(); // the changes of a failed commit are pending again
    if (AreBlocked()) return false;
    Collect();
    const bool isWhole = Commit();
    DiskWriter::Finish();
    return isWhole && !retryAt;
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
