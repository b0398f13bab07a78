/*
 * Registers ClaymoreNukePerk through a static object, and does nothing else.
 */
#include "game/battle/perks/skills/ClaymoreNukePerk.h"

namespace TDCore {

static const engine::Registered<ClaymoreNukePerk> registered;

} // namespace TDCore
