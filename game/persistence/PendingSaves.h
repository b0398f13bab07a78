#pragma once

#include "engine/core/Event.h"

/// Stores everything that has changed: the player's record, the other files of `FileSave`, the save files, and the
/// prefs of the device.
///
/// Changes made in the same frame belong to the same commit, even if they are in different files. So all that a rule
/// has to do is to mark a claim as taken and to give its goods in the same frame.
namespace PendingSaves {

/// Raised before anything is written, so that subscribers can store their latest changes. The player's record is
/// written after that, because they may change it.
extern engine::Event<> OnCollect;

/// Called at the end of a frame. Passes the changes to the disk without waiting for it.
void Flush();
/// Stores all changes now, and returns whether every one of them is on the disk. Confirm a purchase with real money to
/// the store only after this has returned true. Failed writes are retried as long as the game runs.
bool Finish();

} // namespace PendingSaves
