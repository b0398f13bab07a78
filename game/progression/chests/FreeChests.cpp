/*
 * Keeps free chests as a count and a start time in the preferences. `Accrue` turns elapsed time
 * into a chest, and `Open` takes one from the count, opens it and schedules the notice for the
 * next. No timer runs here, so a chest is only added when `Accrue` is called.
 */
#include "game/progression/chests/FreeChests.h"

#include "game/core/Constants.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/TimePref.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/ChestNotices.h"
#include "game/progression/chests/Chests.h"

#include <algorithm>

static constexpr int secondsForOne = Constants::hoursToOpenFree * 3600;
static constexpr const char* countKey = "numFreeChests";
static constexpr TimePref waitingSince{"LastChestOpen"};

int FreeChests::NumFreeChests() const { return NbPrefs::GetInt(countKey, numMaxFreeChests); }

int FreeChests::Accrue() const {
    if (IsFull()) return 0;
    const engine::DateTime now = NbGameManager::GetUtcNow();
    if (waitingSince.Get().ticks == 0) waitingSince = now;
    const double left = secondsForOne - now.SecondsSince(waitingSince.Last());
    if (left > -1) return static_cast<int>(std::min<double>(left, INT32_MAX));
    // Adds one chest per call and restarts the wait from now, so time beyond one period isn't
    // carried over.
    NbPrefs::SetInt(countKey, NumFreeChests() + 1);
    waitingSince = now;
    return secondsForOne;
}

bool FreeChests::NeedsPass() {
    return NbGameManager::vipEnabled && !isVip && !UserData::Instance()->IsBattlePassUnlocked();
}

bool FreeChests::Open() const {
    const int arena = UserData::Instance()->Arena(), held = NumFreeChests();
    const ChestInfo* chest = Chests::GetChestInfo(Chests::ChestType::WoodenChest, arena);
    if (chest == nullptr || held <= 0 || NeedsPass()) return false;
    // `Accrue` leaves the stored time alone while the maximum is held. Without this restart, the
    // next chest could be due at once.
    if (held == 1) waitingSince = NbGameManager::GetUtcNow();
    NbPrefs::SetInt(countKey, held - 1);
    Chests::OpenChest(*chest, arena, true, Chests::ChestOrigin::VIPChest);
    ChestNotices::ScheduleFreeChest(secondsForOne);
    return true;
}
