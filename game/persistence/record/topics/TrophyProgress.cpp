/*
 * Keeps a trophy count for each arena and derives the player's arena from the total. Changes to
 * the counts end in `TrophiesChanged`, which settles the arena, saves and then tells listeners.
 * `IncrementTrophyCount` may spread a change over several arenas and updates the season's record,
 * while `UpdateArenaTrophyCount` does neither. Limits, bets and thresholds come from the current
 * arena catalog.
 */
#include "game/persistence/record/topics/TrophyProgress.h"

#include "game/core/time/Seasons.h"
#include "game/core/utilities/Saturating.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/TrophyFields.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"

namespace {
// An arena beyond the end of the catalog has no limit.
int Capacity(int arena) {
    const auto& arenas = ArenaCatalog::Current().arena;
    return arena < std::ssize(arenas) ? arenas[arena].trophyMax : std::numeric_limits<int>::max();
}
bool IsLast(int arena) { return arena + 1 >= std::ssize(ArenaCatalog::Current().arena); }
} // namespace

int TrophyProgress::TotalTrophies() const { return Info().TotalTrophies(); }
const std::vector<int>& TrophyProgress::ArenaTrophies() const { return Info().trophies.arenaTrophies; }
int TrophyProgress::Arena() const { return Info().trophies.arena; }

void TrophyProgress::SetArena(int arena) {
    Info().trophies.arena = arena;
    Save();
    UserData::OnTourChange();
}

int TrophyProgress::GetHighestPlayableArenaId() const {
    const std::vector<ArenaInfo>& arenas = ArenaCatalog::Current().arena;
    // The search only goes down from the current arena. Arena 0 is the fallback and is returned
    // without checking its bet.
    for (int id = std::min<int>(Arena(), std::ssize(arenas) - 1); id > 0; --id)
        if (user.FreemiumCurrency() >= arenas[id].betAmount && TotalTrophies() >= arenas[id].trophyMin) return id;
    return 0;
}

// A negative id gives arena 0. An id that is too high has side effects, since `SetArena` saves and
// raises `OnTourChange`.
const ArenaInfo& TrophyProgress::GetArenaInfo(int arenaId) {
    const std::vector<ArenaInfo>& arenas = ArenaCatalog::Current().arena;
    if (arenaId < std::ssize(arenas)) return arenas.at(std::max(arenaId, 0));
    const int playable = GetHighestPlayableArenaId();
    SetArena(playable);
    return arenas.at(playable);
}

// Makes the list longer when needed, which invalidates references from earlier calls. A negative
// index makes `at` throw.
int& TrophyProgress::Slot(int arena) const {
    auto& slots = Info().trophies.arenaTrophies;
    if (arena >= std::ssize(slots)) slots.resize(arena + 1);
    return slots.at(arena);
}

void TrophyProgress::IncrementTrophyCount(int amount, int arena) {
    if (arena < 0) arena = Arena();
    if (amount > 0) {
        const int sum = SaturatingSum(Slot(arena), amount);
        // With a limit of 100, adding 25 to 90 gives 115: 100 stay here and 15 go to the next
        // arena, whose own limit isn't applied. In the last arena the excess is dropped.
        const int overflow = std::max(sum - Capacity(arena), 0);
        Slot(arena) = sum - overflow;
        if (overflow > 0 && !IsLast(arena)) Slot(arena + 1) = SaturatingSum(Slot(arena + 1), overflow);
    } else {
        // What this arena lacks is taken from those below, then from those above. No arena gets below 0.
        int missing = -amount;
        const auto take = [&](int from) {
            const int taken = std::clamp(Slot(from), 0, missing);
            Slot(from) -= taken;
            missing -= taken;
        };
        // With 30 trophies in arena 0 and 20 in arena 1, losing 35 in arena 1 takes 20 there and
        // 15 below, which leaves 15 and 0.
        for (int below = arena; below >= 0; --below) take(below);
        for (int above = arena + 1; above < std::ssize(ArenaTrophies()); ++above) take(above);
    }
    SetTrophyRecord(TotalTrophies(), Seasons::Current());
    TrophiesChanged();
}

void TrophyProgress::UpdateArenaTrophyCount(int arena, int amount) {
    const int sum = SaturatingSum(Slot(arena), amount);
    Slot(arena) = amount > 0 ? std::min(sum, Capacity(arena)) : std::max(sum, 0);
    TrophiesChanged();
}

void TrophyProgress::TrophiesChanged() {
    // Comes first, so that listeners of the events below find the arena that fits the new total.
    CheckCurrentArena();
    Save();
    UserData::OnTrophyChange();
    UserData::OnPublicProfileChange();
}

void TrophyProgress::SetTrophyRecord(int trophies, int season) {
    const auto [record, isNew] = Info().trophies.TrophySeasonRecords.try_emplace(season, trophies);
    if (!isNew && record->second >= trophies) return;
    record->second = trophies;
    Save();
}

void TrophyProgress::CheckCurrentArena(bool updated) {
    const auto& arenas = ArenaCatalog::Current().arena;
    const int highest = static_cast<int>(arenas.size()) - 2; // the last entry only marks where the arena before it ends
    if (highest < 0) return;
    if (Arena() > highest) {
        SetArena(highest);
        return;
    }
    const int before = Arena(), total = TotalTrophies();
    // At most one of the two loops moves the arena if the thresholds rise. With minimums 0, 100,
    // 300 and 600, `highest` is 2: a total of 350 climbs from 0 to 2, and a total of 50 falls from
    // 2 to 0.
    int arena = before;
    while (arena < highest && total >= arenas[arena + 1].trophyMin) ++arena;
    while (arena > 0 && total < arenas[arena].trophyMin) --arena;
    if (arena != before) SetArena(arena);
    if (arena != before || updated) UserData::OnArenaChanged(arena);
}
