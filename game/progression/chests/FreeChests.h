#pragma once

/// Free wooden chests, one every four hours. At most `numMaxFreeChests` can wait.
struct FreeChests {
    int numMaxFreeChests = 1;

    int NumFreeChests() const;
    bool IsFull() const { return NumFreeChests() >= numMaxFreeChests; }
    /// Adds a chest if it is due. Returns the seconds until the next one, or 0 if the maximum was already waiting.
    int Accrue() const;
    /// Returns whether free chests are reserved for owners of the pass, and the player doesn't own it.
    static bool NeedsPass();
    /// Whether a time-limited pass from an older version is still valid.
    inline static bool isVip = false;
    /// Opens a chest. Returns false if the player can't have one now.
    bool Open() const;
};
