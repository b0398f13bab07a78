#pragma once

#include "game/opponents/recordings/CassetteMetadata.h"

#include <optional>

/// For testers: the hidden rating picks the recordings that the player meets, and follows his results. Players meet
/// those that `TapeSelector` picks.
namespace RatedTapes {

inline bool areOn = false;

/// None of none.
std::optional<CassetteMetadata> Pick(const std::vector<CassetteMetadata>& tapes);
void CountResult(bool won);

} // namespace RatedTapes
