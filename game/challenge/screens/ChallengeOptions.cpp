/*
 * Gives testers entries to open the calendar, show the stored solution, and read or change the
 * state of the daily challenge. Each entry is a constant built from functions that run when it is
 * used, so it holds no copy of the state.
 */
#include "game/challenge/DailyChallengeController.h"
#include "game/challenge/SolutionAsset.h"
#include "game/challenge/screens/ChallengeTestWindow.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/device/DeviceInfo.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

const testers::Action dailyChallengeAction{
    "Daily Challenge",
    "DailyChallenge",
    &ChallengeTestWindow::OpenCalendar,
    {.sort = -1, .label = "Daily challenge", .needs = &StandardUIController::MainMenuActive, .closes = true}};

const testers::Action solutionAction{
    "Daily Challenge", "ShowStoredSolution", [] {
        // The result can be empty, so it is tested before its two strings are joined as two lines.
        const auto solution = SolutionAsset(true).Get();
        ToasterManager::Toast(LocText::Final(solution ? solution->first + "\n" + solution->second : "None is stored"));
    }};

// Entries that call `DailyChallengeController::Instance()` name `IsDailyChallengeInit` as a need,
// because their values belong to a challenge that `OpenCalendar` has begun. The entries for the
// month file and the screen density work without it. `ChallengeShownThisWeek` and
// `ChallengeMonthFile` have no function for writing, so they are only displayed.
// `ChallengeLastShownTicks` changes in steps of a whole day, as single ticks would be too fine to
// be useful.
const testers::Option challengeOptions[] = {
    {"Daily Challenge",
     "ChallengeWinStreak",
     [] { return DailyChallengeController::Instance().GetDailyChallengeWinStreak(); },
     [](int streak) { DailyChallengeController::Instance().UpdateDailyChallengeWinStreak(streak); },
     {.min = 0, .needs = &DailyChallengeController::IsDailyChallengeInit}},
    {"Daily Challenge",
     "ChallengeUsesSystemTime",
     &DailyChallengeController::UsesSystemTime,
     [](bool uses) { NbPrefs::SetBool(DailyChallengeController::KEY_USE_SYSTEM_TIME, uses); },
     {.needs = &DailyChallengeController::IsDailyChallengeInit}},
    {"Daily Challenge",
     "ChallengeLastShownTicks",
     [] { return DailyChallengeController::Instance().GetLastShownDailyChallengeTicks(); },
     [](std::int64_t ticks) { DailyChallengeController::Instance().UpdateLastShownDailyChallengeTicks(ticks); },
     {.step = engine::Clock::ticksPerDay, .min = 0, .needs = &DailyChallengeController::IsDailyChallengeInit}},
    {"Daily Challenge",
     "ChallengeShownThisWeek",
     [] {
         const engine::DateTime shown{DailyChallengeController::Instance().GetLastShownDailyChallengeTicks()};
         return DailyChallengeController::WithinDays(shown, NbGameManager::GetUtcNow(), 6);
     },
     {.sort = 1, .needs = &DailyChallengeController::IsDailyChallengeInit}},
    {"Daily Challenge", "ChallengeMonthFile", [] { return ChallengeDate::Today().CreateFileName(); }, {.sort = 1}},
    // With a low value, a window can count as a tablet. It then shows the landscape calendar if it is wide.
    {"Daily Challenge", "ScreenDotsPerInch", &DeviceInfo::dotsPerInch, {.step = 100, .min = 50}},
};

} // namespace
