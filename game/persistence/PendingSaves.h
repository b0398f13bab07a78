#pragma once

/// Everything that changed and isn't on the disk yet: the player's record, the files with one text each, the save files.
namespace PendingSaves {

/// The end of a frame: hands changes to the disk without waiting for it.
void Flush();
/// The game is paused or ends: returns once all changes are on the disk, or were refused by it.
void Finish();

} // namespace PendingSaves
