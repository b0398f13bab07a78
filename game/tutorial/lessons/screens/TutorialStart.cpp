#include "game/tutorial/lessons/screens/TutorialStart.h"

#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/device/AudioManager.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"

static bool leavesForTutorial = false; // whether the current menu is about to start a tutorial match
static const StartupCheck::Quiet quietBeforeTutorialMatch{[] { return leavesForTutorial; }};

/// Players who don't have a tab for events yet wouldn't understand a window about them.
static const StartupCheck::Quiet quietBeforeWholeMenu{[] { return NextMatchOverrides::Instance().KeepsPagesBack(); }};

static bool IsQueuedForMenu(bool isCoop) {
    return NextMatchOverrides::Instance().AssetTiming(isCoop) == TutorialDB::TutorialAssetTiming::OnMenu;
}

void TutorialStart::CheckForTutorial() {
    using namespace PlayerPrefsHandler;
    leavesForTutorial = true;
    if (IsQueuedForMenu(false)) MatchStart::StartMatchmaking(MatchType::Tutorial2);
    else if (IsQueuedForMenu(true)) MatchStart::StartMatchmaking(MatchType::CoopTutorial);
    else if (TutorialOneComplete.Get() != 1 && IsTutorialEverShown() == -1) InitTutorialOne(true);
    else if (TutorialOneComplete.Get() == 1 && TutorialTwoComplete.Get() != 1) InitTutorialOne(false);
    else leavesForTutorial = false;
}

void TutorialStart::InitTutorialOne(bool isFirstTutorial) {
    // Without this, the match would start again each time the menu opens.
    if (isFirstTutorial) PlayerPrefsHandler::SetIsTutorialEverShown(0);
    MatchStart::StartMatchmaking(isFirstTutorial ? MatchType::Tutorial : MatchType::Tutorial2);
}

void TutorialStart::Replay(bool isCoop) {
    MatchSetup::CreateOpponent(isCoop ? MatchType::CoopTutorial : MatchType::Tutorial2);
    GameController::match.arena = {};
    GameController::match.arena.tutorialReplay = true;
    AudioManager::FadeOut("Menu_Music", 0.5f);
    MatchEntry::StartGame();
}
