#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Every claymore lays nuclear mines.
class ClaymoreNukePerk : public LevelPerk {};

} // namespace TDCore
