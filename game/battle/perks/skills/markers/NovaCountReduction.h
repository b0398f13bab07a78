#pragma once

#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Novas have their special effect while there are one to four of them.
class NovaCountReduction : public LevelPerk {};

} // namespace TDCore
