#pragma once

#include "game/persistence/record/RecordTopic.h"

#include <vector>

struct ArenaInfo;

/// Trophies, counted by arena, and the arena that their total leads to.
class TrophyProgress : RecordTopic {
public:
    explicit TrophyProgress(UserData& user) : RecordTopic(user) {}

    int TotalTrophies() const;
    const std::vector<int>& ArenaTrophies() const;
    int Arena() const;
    void SetArena(int arena);
    /// Returns the highest arena that the player has reached and can pay for, or 0 if there is none.
    int GetHighestPlayableArenaId() const;
    /// Returns an arena. If the id is too high, first moves the player to the highest arena that they can play in, and
    /// then returns that one.
    const ArenaInfo& GetArenaInfo(int arenaId);

    /// Adds trophies to an arena, or to the current one if `arena` is -1. Trophies above the arena's limit go to the
    /// next arena. If `amount` is negative and the arena has too few trophies, the rest is taken from other arenas,
    /// first from lower ones.
    void IncrementTrophyCount(int amount, int arena = -1);
    void SetTotalTrophyAmount(int total) { IncrementTrophyCount(total - TotalTrophies()); }
    /// Adds trophies to an arena, or removes them if `amount` is negative, but never changes other arenas.
    void UpdateArenaTrophyCount(int arena, int amount);

    /// Stores the trophies as the season's record, unless that is already higher.
    void SetTrophyRecord(int trophies, int season);
    /// Moves the player to the arena that matches the trophies. With `updated`, raises `OnArenaChanged` even if the
    /// arena stays the same.
    void CheckCurrentArena(bool updated = false);

private:
    int& Slot(int arena) const;
    void TrophiesChanged();
};
