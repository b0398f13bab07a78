#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// In co-op the wolf passes over towers that can't gain a star. `BoardEffects` asks for it.
class WolfTowerPerk : public LevelPerk {};

} // namespace TDCore
