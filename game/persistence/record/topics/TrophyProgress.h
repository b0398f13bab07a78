#pragma once

#include "game/persistence/record/RecordTopic.h"

#include <vector>

struct ArenaInfo;

/// Trophies, held by the arena they were won in, and the arena that their sum leads to.
class TrophyProgress : RecordTopic {
public:
    explicit TrophyProgress(UserData& user) : RecordTopic(user) {}

    int TotalTrophies() const;
    const std::vector<int>& ArenaTrophies() const;
    int Arena() const;
    void SetArena(int arena);
    /// The highest one that the player has reached and can pay for.
    int GetHighestPlayableArenaId() const;
    /// An id that names no arena puts the player into the highest one that he can play, and means that one.
    const ArenaInfo& GetArenaInfo(int arenaId);

    /// What an arena can't hold goes one arena up; what it lacks comes from those below. -1 is the current arena.
    void IncrementTrophyCount(int amount, int arena = -1);
    void SetTotalTrophyAmount(int total) { IncrementTrophyCount(total - TotalTrophies()); }
    /// The same without the neighbours.
    void UpdateArenaTrophyCount(int arena, int amount);

    /// Remembers a season's count if it is the highest of that season.
    void SetTrophyRecord(int trophies, int season);
    /// Moves the player to the arena of the trophies. Tells everyone when that changed something, or when asked to.
    void CheckCurrentArena(bool updated = false);

private:
    int& Slot(int arena) const;
    void TrophiesChanged();
};
