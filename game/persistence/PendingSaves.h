#pragma once

#include "engine/core/Event.h"

/// Everything that changed and isn't on the disk yet: the player's record, the files with one text each, the save
/// files and the prefs of the device.
///
/// What changes in one frame is stored together or not at all, whichever of these it lies in. So a rule takes a claim
/// and gives its goods in the same frame, and needs no more than that.
namespace PendingSaves {

/// Raised before anything is written: whoever owns a file stores what changed since. The player's record comes after
/// all of them, for they may change it.
extern engine::Event<> OnCollect;

/// The end of a frame: hands changes to the disk without waiting for it.
void Flush();
/// Stores all changes now and answers whether every one of them is on the disk. A purchase with real money is confirmed
/// to the store only after a yes. What isn't safe is tried again as long as the game runs.
bool Finish();

} // namespace PendingSaves
