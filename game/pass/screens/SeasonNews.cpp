// Tells the player, when the menu opens, that a season has ended or begun.

#include "game/core/scenes/StartupCheck.h"
#include "game/menu/shell/StandardUIController.h"
#include "game/pass/SeasonCheck.h"
#include "game/persistence/record/Seasons.h"
#include "game/progression/arenas/ArenaCatalog.h"
#include "game/ui/popups/PopupManager.h"

namespace {

void ShowSeasonEnd() {
    SeasonCheck::MarkEndTold();
    const std::string ended = std::to_string(Seasons::Current()), next = std::to_string(Seasons::Current() + 1);
    StandardUIController::ShowGenericPopup(
        {.title = "txtSeasonEnded",
         .messages = {{{"txtSeasonHasEnded", {ended}}}, {{"txtSeasonEndedMsg", {ended, next}}}},
         .okText = "txtGotItBtn",
         .titleColour = TitleColours::Red});
}

void ShowSeasonSummary() {
    const auto news = SeasonCheck::UntoldNewSeason();
    if (!news) return;
    SeasonCheck::MarkNewSeasonTold();
    PopupContent summary{.title = {"txtSeasonSummaryTitle", {std::to_string(news->newSeason)}},
                         .okText = "txtGotItBtn"};
    summary.messages.push_back(
        {{"txtSeasonSummaryTrophies", {std::to_string(news->oldTrophy), std::to_string(news->newTrophy)}},
         engine::Picture("Icons/trophy")});
    if (news->coinsBanked > 0)
        summary.messages.push_back(
            {{"txtSeasonSummaryBank", {std::to_string(news->coinsBanked)}}, engine::Picture("Icons/coin")});
    StandardUIController::ShowGenericPopup(std::move(summary));
}

void CheckSeasonNews() {
    SeasonCheck::CheckSeasonEnd();
    if (!ArenaCatalog::Current().showSeasons) return;
    if (SeasonCheck::IsEndUntold()) PopupManager::Show(PopupType::SeasonEnd, {&ShowSeasonEnd});
    if (SeasonCheck::UntoldNewSeason()) PopupManager::Show(PopupType::NewSeasonAnimation, {&ShowSeasonSummary});
}

const StartupCheck seasonNewsCheck{StartupCheck::Step::SeasonEnd, &CheckSeasonNews};

} // namespace
