#pragma once

#include "engine/core/Event.h"

/// Everything that changed and isn't on the disk yet: the player's record, the files with one text each, the save
/// files.
namespace PendingSaves {

/// Raised before anything is written: whoever owns a file stores what changed since. The player's record comes after
/// all of them, for it remembers what they were paid with.
extern engine::Event<> OnCollect;

/// The end of a frame: hands changes to the disk without waiting for it.
void Flush();
/// The game is paused or ends: returns once all changes are on the disk, or were refused by it.
void Finish();

} // namespace PendingSaves
