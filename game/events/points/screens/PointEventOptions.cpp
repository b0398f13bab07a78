// The testers' options for the point event.

#include "game/core/testers/Option.h"
#include "game/events/points/PointEventInfoHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/EventFields.h"

namespace {

bool IsPointEventActive() { return PointEventInfoHandler::Active().has_value(); }
// Needs an active event, as do the functions below that read or set points. Both options ensure
// this with IsPointEventActive.
std::string ActiveProgressKey() { return PointEventInfoHandler::Active()->Info().ProgressKey(); }

// The number that GrantUpTo subtracts. If the tester saw 100, enters 150 and 20 points were earned
// in between, 50 are granted and the total becomes 170.
int lastReadPoints = 0;
int GetTestedPoints() { return lastReadPoints = PointEventInfoHandler::Active()->Points(); }
/// Adds the difference to the points that the tester last saw, so that points earned since then aren't lost.
void GrantUpTo(int points) { UserData::Instance()->GrantEventPoints(ActiveProgressKey(), points - lastReadPoints); }
// Passes the entered number itself and not a difference, unlike GrantUpTo.
void SetTestedPoints(int points) { UserData::Instance()->SetEventPoints(ActiveProgressKey(), points); }

// Clears the progress of all point events, not only of the active one. The record is edited
// directly here, so saving it and telling the listeners must follow by hand.
void ResetPointEventProgress() {
    UserData::Instance()->userDataInfo.events.pointEventProgress.clear();
    UserData::Instance()->SaveUserData(true);
    UserData::OnPointEventChange();
}

const testers::Option pointEventOptions[] = {
    {"Point Event",
     "EventPoints",
     &GetTestedPoints,
     &GrantUpTo,
     {.step = 50, .min = 0, .announced = "_eventPoints", .needs = &IsPointEventActive}},
    {"Point Event",
     "SetEventPoints",
     &GetTestedPoints,
     &SetTestedPoints,
     {.step = 50, .min = 0, .announced = "", .needs = &IsPointEventActive}},
};

const testers::Action resetPointEventAction{
    "Point Event", "ResetPointEventProgress", &ResetPointEventProgress, {.needs = &UserData::FinishedLoading}};

} // namespace
