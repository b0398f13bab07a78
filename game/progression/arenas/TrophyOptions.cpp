#include "game/core/testers/SROptions.h"
#include "game/persistence/record/UserData.h"
#include "game/stats/GameStatTracker.h"

namespace {

void SetTestersTrophies(int total) {
    const int gain = total - UserData::Instance()->TotalTrophies();
    SROptions::OnSkippingAhead();
    UserData::Instance()->SetTotalTrophyAmount(total);
    if (gain > 0) GameStatTracker::TrophiesGained(gain);
}

const testers::Option trophiesOption{"UserData",
                                     "Trophies",
                                     [] { return UserData::Instance()->TotalTrophies(); },
                                     &SetTestersTrophies,
                                     {.step = 35, .min = 0, .sort = -1, .needs = &UserData::Available}};

} // namespace
