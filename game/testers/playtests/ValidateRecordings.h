#pragma once

#include "engine/core/Routine.h"
#include "game/battle/match/MatchDescription.h"
#include "game/opponents/library/CassetteShelf.h"

/// A play test: every recording that is listed can be downloaded.
namespace ValidateRecordings {

/// One for each band of trophies, or of wins in an event.
std::vector<CassetteShelf> ShelvesOf(MatchType type, EventID event = EventID::NoEvent);
/// Fails with the name of each recording that isn't there, and of each that couldn't be asked for.
engine::Routine Validate(std::vector<CassetteShelf> shelves);

} // namespace ValidateRecordings
