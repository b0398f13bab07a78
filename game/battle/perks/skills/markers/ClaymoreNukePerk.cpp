/*
 * Registers ClaymoreNukePerk through a static object, and does nothing else.
 */
#include "game/battle/perks/skills/markers/ClaymoreNukePerk.h"

namespace TDCore {

static const engine::Registered<ClaymoreNukePerk> registeredClaymoreNukePerk;

} // namespace TDCore
