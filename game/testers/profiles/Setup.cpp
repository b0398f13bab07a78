/*
 * Passes the request to reload the player's files to SavedProgress.
 */
#include "game/testers/profiles/Setup.h"

#include "game/persistence/transfer/SavedProgress.h"

void NbPlayTests::TestBank::Setup::ReloadAllFiles() { SavedProgress::ReloadOwners(); }
