#pragma once

#include "engine/core/Routine.h"

namespace NbPlayTests {

/// A play test that goes from the menu into a duel, through its result, and back to the menu.
engine::Routine PlayDuel();

} // namespace NbPlayTests
