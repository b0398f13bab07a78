#pragma once

/// The folder with everything that the player owns. Only one running game can use it.
namespace PlayerFolder {

enum class State {
    Ready,
    InUse,      ///< Another game is using it.
    Unwritable, ///< The folder or the cache can't be written, for example because the disk is full.
    Unreadable,
    Wiped,
};

/// Claims the folder and finishes the last save of the previous run. Call this before reading anything there.
void Open();
/// Releases the folder, for a process that continues without the game.
void Close();
/// Deletes all saves and prefs. Nothing is stored for the rest of this run, or the deleted player would come back.
void Wipe();
/// Saves are only written while the state is `Ready`.
State GetState();

} // namespace PlayerFolder
