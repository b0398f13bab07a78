#pragma once

#include "game/tutorial/scripts/DialogDB.h"

/// Does to the running tutorial match what an event of its dialog says. Throws when a parameter can't be read.
void ApplyDialogEvent(const DialogDB::TutorialEvent& event);
