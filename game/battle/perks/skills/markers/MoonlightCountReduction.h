#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Moonlights count one more than there are.
class MoonlightCountReduction : public LevelPerk {};

} // namespace TDCore
