/*
 * Exchanges tickets for goal chests and tracks the rest that follows. `Redeem` checks everything
 * first, then records the time, takes the tickets and opens all the chests in one call.
 * `SecondsOfRest` counts down from the recorded time and clears the flag when it is over.
 */
#include "game/progression/chests/GoalChests.h"

#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/prefs/Pref.h"
#include "game/persistence/prefs/TimePref.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"
#include "game/stats/GameStatTracker.h"

#include <algorithm>

static constexpr TimePref lastOpened{"LastGoalChestOpen"};
static constexpr Pref<bool> isResting{"goalChestOnCooldown"};

int GoalChests::Tickets() { return PlayerPrefsHandler::GoalTarget(); }
// Rounds down: 25 tickets at a target of 10 give 2 chests. The target is above 0 because the
// catalog replaces other values when it is read.
int GoalChests::RedeemableChests() { return Tickets() / Chests::GetGoalChestInfo().chestTarget; }
int GoalChests::GetMaxChests() { return std::min(RedeemableChests(), MAX_CHESTS_AT_ONCE); }

bool GoalChests::Redeem(int count) {
    const int arena = UserData::Instance()->Arena();
    const ChestInfo* chest = Chests::GetChestInfo(Chests::ChestType::GoalChest, arena);
    if (chest == nullptr || count <= 0 || count > RedeemableChests()) return false;
    lastOpened = NbGameManager::GetUtcNow();
    isResting = true;
    // Comes before `OpenChest`, which requests the upload, so that the lower number of tickets is
    // already set by then.
    PlayerPrefsHandler::SetGoalTarget(Tickets() - count * Chests::GetGoalChestInfo().chestTarget);
    GameStatTracker::GoalChestOpened(count);
    Chests::OpenChest(*chest, arena, true, Chests::ChestOrigin::GoalChest, {}, count);
    return true;
}

int GoalChests::SecondsOfRest() {
    if (!isResting) return 0;
    const double longest = Chests::GetGoalChestInfo().chestCooldown * 3600.0;
    // If the clock is behind the stored time, the elapsed time is negative, and the cap keeps the
    // rest from exceeding the full period.
    const double left = std::min(longest, longest - NbGameManager::GetUtcNow().SecondsSince(lastOpened.Last()));
    if (left >= 1) return static_cast<int>(left);
    isResting = false;
    return 0;
}
