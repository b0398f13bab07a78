#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// In co-op, the wolf skips towers that can't gain a star. `BoardEffects` checks for this skill.
class WolfTowerPerk : public LevelPerk {};

} // namespace TDCore
