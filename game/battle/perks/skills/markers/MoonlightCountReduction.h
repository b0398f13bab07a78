#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Moonlight towers count as if there were one more of them.
class MoonlightCountReduction : public LevelPerk {};

} // namespace TDCore
