#pragma once

#include "game/tutorial/scripts/DialogDB.h"

/// Applies an event of the dialog to the running tutorial match. May throw an exception, for example if a parameter
/// can't be read.
void ApplyDialogEvent(const DialogDB::TutorialEvent& event);
