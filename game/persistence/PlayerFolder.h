#pragma once

/// The folder with all that the player owns. One game at a time plays on it.
namespace PlayerFolder {

enum class State {
    Ready,
    InUse,      ///< By another game.
    Unwritable, ///< It, or the cache: the disk is full, or we have no rights.
    Unreadable,
    Wiped,
};

/// Claims the folder and finishes the last run's last save. The program does so before it reads anything there.
void Open();
/// For a process that goes on without the game.
void Close();
/// Deletes all saves and prefs. Nothing is stored for the rest of this run, or it would bring the player back.
void Wipe();
/// Nothing is stored unless it is `Ready`.
State GetState();

} // namespace PlayerFolder
