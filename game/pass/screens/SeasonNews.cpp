// Tells the player in the menu that a season has ended or begun.

#include "game/pass/screens/SeasonNews.h"

#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/testers/Option.h"
#include "game/core/time/NetworkInfo.h"
#include "game/core/time/Seasons.h"
#include "game/pass/SeasonCheck.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/seasons/screens/TrophyResetPopup.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/shell/StandardUIController.h"

void SeasonNews::ShowSeasonEnd() {
    const std::string ended = std::to_string(Seasons::Current()), next = std::to_string(Seasons::Current() + 1);
    StandardUIController::ShowGenericPopup(
        {.title = "txtSeasonEnded",
         .messages = {{{"txtSeasonHasEnded", {ended}}}, {{"txtSeasonEndedMsg", {ended, next}}}},
         .okText = "txtGotItBtn",
         .titleColour = TitleColours::Red});
}

namespace {

void TellSeasonEnd() {
    SeasonCheck::MarkSeasonEndSeen();
    SeasonNews::ShowSeasonEnd();
}

void ShowSeasonSummary() {
    const auto news = SeasonCheck::UnseenNewSeason();
    if (!news) return;
    SeasonCheck::MarkNewSeasonSeen();
    TrophyResetPopup::Open(*news);
}

/// Returns whether the current month is known for certain. A device's clock can be hours off, and the end of a season
/// removes its rewards and its pass. So the change waits for the network's time, but at most a day. If a suspended
/// season continues, nothing is lost, so the device's time is enough.
bool IsMonthCertain() {
    const UserData& user = *UserData::Instance();
    if (user.IsInSuspendedSeason()) return NetworkInfo::IsTimeKnown();
    const int season = user.userDataInfo.pass.currentBattlePassSeason; // 0 before the player's first season
    const bool isFirstDay = Seasons::Of(NbGameManager::GetUtcNow().AddDays(-1)) != Seasons::Current();
    return NetworkInfo::IsTimeConfirmed() || season == 0 || (season != Seasons::Current() && !isFirstDay);
}

void CheckSeasonNews() {
    if (IsMonthCertain()) SeasonCheck::CheckSeasonEnd();
    if (!ArenaCatalog::Current().showSeasons) return;
    if (SeasonCheck::IsSeasonEndUnseen()) PopupManager::Show(PopupType::SeasonEnd, {&TellSeasonEnd});
    if (!SeasonCheck::UnseenNewSeason()) return;
    PopupManager::Show(PopupType::NewSeasonAnimation, {&ShowSeasonSummary});
    PopupManager::Show(PopupType::NewSeasonDetails, "pass/NewSeasonPopup");
}

const StartupCheck seasonNewsCheck{StartupCheck::Step::SeasonEnd, &CheckSeasonNews};

// ---------------------------------------------------------------- testers

void ShowTestSeason(const NewSeasonInfo& news) {
    PopupManager::Show(PopupType::NewSeasonAnimation, {[news] { TrophyResetPopup::Open(news); }});
    PopupManager::Show(PopupType::NewSeasonDetails, "pass/NewSeasonPopup");
}

void TestSeasonEndVisuals() {
    const UserData& user = *UserData::Instance();
    ShowTestSeason({user.TotalTrophies(), Seasons::Current(), user.GetResetTrophies(), Seasons::Current() + 1,
                    user.BattlePassBonusCoins()});
}

constexpr testers::Details overTheMenu{.needs = &StandardUIController::MainMenuActive, .closes = true};
const testers::Action seasonVisualsAction{"Test Season", "TestSeasonEndVisuals", &TestSeasonEndVisuals, overTheMenu};
const testers::Action newSeasonAction{"Test Season", "NewSeason",
                                      [] { ShowTestSeason(UserData::Instance()->NewSeason()); }, overTheMenu};

} // namespace
