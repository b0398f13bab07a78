// The testers' options for the tutorials.

#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/opponents/matchups/NameGenerator.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/screens/TutorialStart.h"
#include "game/tutorial/match/screens/TutorialController.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void SkipAllTutorialsForTesters() {
    constexpr int longestName = 20, trophies = 50;
    MenuTutorialController::Instance()->SkipAllTutorials();
    PlayerPrefsHandler::SkipQuestTutorial.Set(1);
    PlayerPrefsHandler::SkipUpgradeTutorial.Set(1);
    UserData::Instance()->SetNickname(NameGenerator::GenerateName(longestName, false));
    UserData::Instance()->IncrementTrophyCount(trophies);
    engine::SceneManager::Load("StandardMenu");
}

void PlayFirstChestTutorial() {
    NbGameManager::settings.autoOpenChests = false;
    TutorialStart::InitTutorialOne(true);
}

void PlayTestDialog() {
    TutorialController::runTestTutorial = true;
    TutorialStart::Replay(false);
}

const testers::Details needsLessons{.needs = &MenuTutorialController::IsInitialized, .closes = true};
const testers::Details leavesTheMenu{.needs = &StandardUIController::MainMenuActive, .closes = true};

const testers::Action tutorialActions[] = {
    {"Tutorials", "SkipAllTutorials", &SkipAllTutorialsForTesters, needsLessons},
    {"Tutorials", "SkipCurrentStep", [] { MenuTutorialController::Instance()->SkipCurrentStep(); }, needsLessons},
    {"Tutorials", "SkipActiveTutorials", [] { MenuTutorialController::Instance()->SkipActiveTutorials(); },
     needsLessons},
    {"Tutorials", "PlayFirstChestTutorial", &PlayFirstChestTutorial, leavesTheMenu},
    {"Tutorials", "PlayTestDialog", &PlayTestDialog, leavesTheMenu},
    {"Tutorials", "ShowTips", [] { StandardUIController::Instance()->OpenWindow("tutorial/TipsWindow"); },
     leavesTheMenu},
};

} // namespace
