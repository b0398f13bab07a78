#pragma once

#include "engine/core/Routine.h"
#include "game/battle/match/MatchDescription.h"
#include "game/opponents/library/CassetteShelf.h"

/// A play test that checks whether every listed recording can be downloaded.
namespace ValidateRecordings {

/// Returns the places where recordings for this mode are stored.
std::vector<CassetteShelf> ShelvesOf(MatchType type, EventID event = EventID::NoEvent);
/// Fails with the names of recordings that don't exist or couldn't be checked.
engine::Routine Validate(std::vector<CassetteShelf> shelves);

} // namespace ValidateRecordings
