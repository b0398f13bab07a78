/*
 * Registers a tester action that sets both cinema reset times in the player's record to 0 and
 * saves it, and that needs the record to be available.
 */
#include "game/core/testers/Option.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/CinemaFields.h"

namespace {

void ExpireCurrentPath() {
    CinemaFields& progress = UserData::Instance()->userDataInfo.cinema;
    progress.lastCinemaReset = progress.nextCinemaReset = 0;
    UserData::Instance()->SaveUserData(true);
}

const testers::Action expirePathAction{
    "Ad Cinema", "ExpireCurrentPath", &ExpireCurrentPath, {.needs = &UserData::Available}};

} // namespace
