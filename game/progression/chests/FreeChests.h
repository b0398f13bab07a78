#pragma once

/// A wooden chest every four hours, for nothing. They don't pile up beyond a few.
struct FreeChests {
    int numMaxFreeChests = 1;

    int NumFreeChests() const;
    bool IsFull() const { return NumFreeChests() >= numMaxFreeChests; }
    /// Adds one when its time has come. Answers the seconds until the next.
    int Accrue() const;
    /// Where free chests belong to the pass, and the player has none.
    static bool NeedsPass();
    /// An older version's pass is running, which the shop still honours.
    inline static bool isVip = false;
    /// False when there is none for him.
    bool Open() const;
};
