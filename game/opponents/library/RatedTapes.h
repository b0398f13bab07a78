#pragma once

#include "game/opponents/recordings/CassetteMetadata.h"

#include <optional>

/// For testers: the hidden rating chooses the recordings that players meet, and follows the results. If this is off,
/// `TapeSelector` chooses them.
namespace RatedTapes {

inline bool areOn = false;

/// Returns nothing if the list is empty.
std::optional<CassetteMetadata> Pick(const std::vector<CassetteMetadata>& tapes);
void CountResult(bool won);

} // namespace RatedTapes
