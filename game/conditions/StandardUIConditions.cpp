/*
 * Answers each question by asking the part of the game that holds the answer, so nothing is cached
 * here and results can change between calls.
 */
#include "game/conditions/StandardUIConditions.h"

#include "game/ads/GameAdManager.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/purchases/PurchaseRecords.h"

// Passes the function itself, so the tutorial is asked at the time of the check and can be set up
// later.
static const StartupCheck::Quiet quietDuringLessons{&StandardUIConditions::TutorialActive};

bool StandardUIConditions::IsPayer() { return PurchaseRecords::IsPayer(); }
bool StandardUIConditions::ReachedArena(int arena) { return UserData::Instance()->Arena() >= arena; }
bool StandardUIConditions::HasClaimedAnyQuest() { return PlayerPrefsHandler::SkipQuestTutorial.Get() == 1; }
// Calling an empty std::function would throw, so until `tutorialActive` is set, no tutorial counts
// as active.
bool StandardUIConditions::TutorialActive() { return tutorialActive && tutorialActive(); }
bool StandardUIConditions::IsSpecialEventGame() { return GameController::IsSpecialEventGame(); }
bool StandardUIConditions::IsCoopGame() { return GameController::IsCoopGame(); }
bool StandardUIConditions::EarnedCoinsLastMatch() { return Settlement::Last().currencyGrant > 0; }
bool StandardUIConditions::RewardedAdAvailable() { return GameAdManager::IsRewardedAdReady(); }
