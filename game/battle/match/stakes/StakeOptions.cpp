#include "game/battle/match/stakes/Boosts.h"
#include "game/core/testers/Option.h"
#include "game/persistence/record/UserData.h"

namespace StakeOptions {
namespace {

using enum Boosts::BoostMode;

void SetBoosted(bool on) {
    Boosts::SetGameModeBoosted(PVP, on);
    Boosts::SetGameModeBoosted(Coop, on);
}

// The critical multipliers are in percent. Matches with other players ignore them.
const testers::Option options[] = {
    {"UserData",
     "ForceMatchBoost",
     [] { return Boosts::GetGameModeBoosted(PVP) || Boosts::GetGameModeBoosted(Coop); },
     &SetBoosted,
     {.announced = "", .needs = &UserData::Available}},
    {"Overrides",
     "PlayerCrit",
     [] { return UserData::Instance()->playerAtkOverride; },
     [](int percent) { UserData::Instance()->playerAtkOverride = percent; },
     {.step = 10, .announced = "PlayerAtk", .needs = &UserData::Available}},
    {"Overrides",
     "AICrit",
     [] { return UserData::Instance()->AIAtkOverride; },
     [](int percent) { UserData::Instance()->AIAtkOverride = percent; },
     {.step = 10, .announced = "AIAtk", .needs = &UserData::Available}},
};

} // namespace
} // namespace StakeOptions
