#pragma once

#include "game/opponents/recordings/CassetteMetadata.h"

#include <optional>

/// For testers: if `areOn` is true, the hidden rating chooses the recordings for duels, and changes with the results.
/// Otherwise, `TapeSelector` chooses them.
namespace RatedTapes {

inline bool areOn = false;

/// Returns nothing if no recording can be picked.
std::optional<CassetteMetadata> Pick(const std::vector<CassetteMetadata>& tapes);
void CountResult(bool won);

} // namespace RatedTapes
