// The daily check-in in the menu: its switch, its badge, its popup at the first start of a day, and testers' options.

#include "game/core/NbGameManager.h"
#include "game/core/Session.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/testers/Option.h"
#include "game/core/time/Calendar.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/HabitFields.h"
#include "game/progression/checkin/DailyCheckInRewardsHandler.h"
#include "game/ui/badges/BadgeSource.h"
#include "game/ui/framework/WindowSwitch.h"
#include "game/ui/popups/PopupManager.h"

namespace {

constexpr const char* checkInWindow = "checkin/Window";

void CheckDailyCheckInNotification() {
    if (Session::IsFirstSessionToday && DailyCheckInRewardsHandler::IsDailyRewardAvailable())
        PopupManager::Show(PopupType::DailyCheckIn, checkInWindow);
}

void SetGameOpenToNow() {
    UserData::Instance()->userDataInfo.habits.lastGameOpenInTicks = NbGameManager::GetUtcNowTicks();
    UserData::Instance()->SaveUserData(true);
}

const WindowSwitch checkInIsOn(checkInWindow, &DailyCheckInRewardsHandler::IsEnabled);
const BadgeSource giftWaits(NotifyOption::DailyCheckIn, BadgeKind::Claim,
                            &DailyCheckInRewardsHandler::IsDailyRewardAvailable, UserData::OnRewardGranted,
                            UserData::OnNewSeason, UserData::OnFinishedLoading, Calendar::onNewDay);
const StartupCheck checkInCheck{StartupCheck::Step::DailyCheckIn, &CheckDailyCheckInNotification};

const testers::Option checkInOption{"Daily Check In",
                                    "DailyCheckInEnabled",
                                    &NbGameManager::settings.dailyCheckInEnabled,
                                    {.announced = "_dailyCheckIn"}};
const testers::Action gameOpenAction{
    "Daily Check In", "SetGameOpenToNow", &SetGameOpenToNow, {.needs = &UserData::Available}};

} // namespace
