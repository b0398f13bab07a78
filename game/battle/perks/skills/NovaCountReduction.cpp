/*
 * Registers NovaCountReduction through a static object, and does nothing else.
 */
#include "game/battle/perks/skills/NovaCountReduction.h"

namespace TDCore {

static const engine::Registered<NovaCountReduction> registered;

} // namespace TDCore
