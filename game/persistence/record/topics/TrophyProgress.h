#pragma once

#include "game/persistence/record/RecordTopic.h"

#include <vector>

struct ArenaInfo;

/// Trophies, counted by the arena in which they were won, and the arena that their total leads to.
class TrophyProgress : RecordTopic {
public:
    explicit TrophyProgress(UserData& user) : RecordTopic(user) {}

    int TotalTrophies() const;
    const std::vector<int>& ArenaTrophies() const;
    int Arena() const;
    void SetArena(int arena);
    /// Returns the highest arena that the player has reached and can pay for.
    int GetHighestPlayableArenaId() const;
    /// If the id is too high, moves the player to the highest arena that they can play in, and returns that one.
    const ArenaInfo& GetArenaInfo(int arenaId);

    /// Trophies that don't fit into the arena go to the next one. Missing ones are taken from other arenas, first from
    /// those below. -1 is the current arena.
    void IncrementTrophyCount(int amount, int arena = -1);
    void SetTotalTrophyAmount(int total) { IncrementTrophyCount(total - TotalTrophies()); }
    /// Like `IncrementTrophyCount`, but doesn't move trophies between arenas.
    void UpdateArenaTrophyCount(int arena, int amount);

    /// Stores the trophies as the season's record, unless that is already higher.
    void SetTrophyRecord(int trophies, int season);
    /// Moves the player to the arena that matches the trophies. Raises `OnArenaChanged` if that changes the arena, or
    /// if `updated` is set.
    void CheckCurrentArena(bool updated = false);

private:
    int& Slot(int arena) const;
    void TrophiesChanged();
};
