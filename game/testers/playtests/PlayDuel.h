#pragma once

#include "engine/core/Routine.h"

namespace NbPlayTests {

/// A play test: from the menu into a duel, through its result, and back.
engine::Routine PlayDuel();

} // namespace NbPlayTests
