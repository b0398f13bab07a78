#include "game/battle/match/stakes/Boosts.h"

#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"

static const char* KeyOf(Boosts::BoostMode mode) {
    return mode == Boosts::BoostMode::PVP ? "PVPBoosted" : "CoopBoosted";
}

bool Boosts::GetGameModeBoosted(BoostMode mode) { return NbPrefs::GetInt(KeyOf(mode)) == 1; }

void Boosts::SetGameModeBoosted(BoostMode mode, bool isBoosted) {
    NbPrefs::SetInt(KeyOf(mode), isBoosted ? 1 : 0);
    OnGameModeBoosted(mode, isBoosted);
}

void Boosts::Boost(BoostMode mode) {
    if (GetGameModeBoosted(mode)) return;
    UserData::Instance()->SetBoostCount(UserData::Instance()->BoostCount() + 1);
    SetGameModeBoosted(mode, true);
}
