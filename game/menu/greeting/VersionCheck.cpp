// Shows a badge on the update notes when the player runs a newer version than ever before.

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "game/ui/badges/NotifiableBase.h"

namespace {

void CheckVersionUpdate() {
    // Players who are about to be asked for their name get the badge later.
    if (PlayerPrefsHandler::TutorialTwoComplete.Get() == 1 &&
        UserData::Instance()->userDataInfo.identity.firebaseUniqueId.empty())
        return;
    float version = 0;
    try {
        version = static_cast<float>(engine::text::ParseDouble(NbGameManager::AppVersion));
    } catch (const std::invalid_argument&) {
        return engine::Log::Warning("Invalid version: {}", NbGameManager::AppVersion);
    }
    if (PlayerPrefsHandler::VersionPlayed.Get() >= version) return;
    NotifiableBase::SetNotification(NotifyOption::UpdateNotes);
    PlayerPrefsHandler::VersionPlayed.Set(version);
}

const StartupCheck versionCheck{StartupCheck::Step::VersionUpdate, &CheckVersionUpdate};

} // namespace
