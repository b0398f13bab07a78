// The list of achievements, the message that asks players to sign in, and a sample for testers.

#include "engine/scene/Layout.h"
#include "game/achievements/AchievementManager.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/kit/ListState.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/kit/TaskRow.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/gameservices/Achievements.h"

namespace {

// Opens a window with a row for each achievement, using the progress passed in by the service and
// not the manager's cache. The event can also arrive when the main menu isn't active, and then
// nothing opens.
void ShowAchievementList(const services::Achievements::Progress& progress) {
    if (!StandardUIController::MainMenuActive()) return;
    const Parts content(*StandardUIController::Instance()->OpenWindow("achievements/Window"), "Frame/Content");
    // The loop below adds no rows in this case, so the message stands alone.
    if (AchievementManager::Achievements.empty()) content.Get<ListState>("State").ShowEmpty("txtNoAchievements");
    for (const NbAchievement& achievement : AchievementManager::Achievements) {
        // Achievements that the account doesn't know count as 0. The cast drops fractions, so 99.9
        // becomes 99 and the row stays open.
        const int percent = progress.contains(achievement.ID) ? static_cast<int>(progress.at(achievement.ID)) : 0;
        engine::Instantiate(engine::Layout::Template("ui/TaskRow"), &content["List/Content"])
            ->GetComponent<TaskRow>()
            ->Show({.icon = engine::Picture(percent < 100 ? "Icons/star_empty" : "Icons/star_full"),
                    .title = LocText::Final(achievement.CanonicalName),
                    .done = percent,
                    .needed = 100,
                    .state = percent < 100 ? TaskRow::State::Open : TaskRow::State::Collected});
    }
}

void SpawnErrorDialog() {
    engine::Log::Info("Spawning Error Dialog");
    StandardUIController::ShowGenericPopup({.title = "txtAchievements", .messages = {{"txtAchievementsSignIn"}}});
}

// The value has no meaning of its own: its initializer connects both handlers during static
// initialization.
const bool showsAchievements = [] {
    services::Achievements::Instance().onScreenRequested.Subscribe(&ShowAchievementList);
    AchievementManager::onSignInNeeded.Subscribe(&SpawnErrorDialog);
    return true;
}();

// Replaces the game's achievements with three samples, and runs them through loading, checking and
// the button as in normal play.
engine::Routine TrySampleAchievements() {
    const auto trophies = [] { return UserData::Instance()->TotalTrophies(); };
    const auto level = [] { return UserData::Instance()->CurrentExperienceLevel(); };
    // The first is complete at once, with 1 of 1. The others depend on the player: level 2 of 4
    // gives 50 percent, and 250 trophies give 25.
    AchievementManager::Achievements = {{"Start the game", "sample_start", "sample_start", [] { return 1; }, 1},
                                        {"Reach level 4", "sample_level", "sample_level", level, 4},
                                        {"Hold 1000 trophies", "sample_trophies", "sample_trophies", trophies, 1000}};
    services::Achievements::Instance().standsInForAccount = true;
    AchievementManager::LoadAchievementStatus();
    // The check only starts when the answer to the load arrives. Without this delay, the next line
    // could find no check running and go on too early.
    co_await engine::RealSeconds(0.1);
    // Takes about a second for each sample that is reported.
    co_await engine::Until([] { return !AchievementManager::IsCheckingAchievements(); });
    AchievementManager::OnAchievementButtonPressed();
}

// Needs the active main menu, without which ShowAchievementList would open nothing.
const testers::Action sampleAchievementsAction{"Screens",
                                               "ShowAchievements",
                                               [] { NbGameManager::RunCoroutine(TrySampleAchievements()); },
                                               {.needs = &StandardUIController::MainMenuActive, .closes = true}};

} // namespace
