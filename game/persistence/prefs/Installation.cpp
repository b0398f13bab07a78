// What the game remembers from run to run, for `NbGameManager` and the crash reports.

#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/persistence/prefs/NbPrefs.h"

namespace {

/// Stores which version ran before this one, for the crash reports.
void RecordVersion() {
    const std::string before = NbPrefs::GetString("currentVersion");
    if (before != NbGameManager::AppVersion) {
        NbPrefs::SetString("lastVersion", before);
        NbPrefs::SetString("currentVersion", NbGameManager::AppVersion);
    }
    FirebaseLog::SetKey("lastVersion", NbPrefs::GetString("lastVersion"));
}

void Recall() {
    NbGameManager::advancingDays = NbPrefs::GetInt("AdvancedDays");
    NbGameManager::IsFirstSession = NbPrefs::GetBool("firstSession", true);
    if (NbGameManager::IsFirstSession) NbPrefs::SetBool("firstSession", false);
    RecordVersion();
}
const engine::PermanentSubscription recalling(NbGameManager::onBegin, &Recall);

// Read only on demand: a key that is used before the saves are loaded stays on the device for the whole run.
bool IsOrganic() { return NbPrefs::GetBool("ORGANIC_USER", true); }
bool IsIncent() { return NbPrefs::GetBool("INCENT_USER"); }
const bool answering = (NbGameManager::IsOrganicUser = &IsOrganic, NbGameManager::IsIncentUser = &IsIncent, true);

} // namespace
