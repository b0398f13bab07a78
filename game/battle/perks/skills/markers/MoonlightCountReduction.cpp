/*
 * Registers MoonlightCountReduction through a static object, and does nothing else.
 */
#include "game/battle/perks/skills/markers/MoonlightCountReduction.h"

namespace TDCore {

static const engine::Registered<MoonlightCountReduction> registeredMoonlightCountReduction;

} // namespace TDCore
