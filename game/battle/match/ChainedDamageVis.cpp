/*
 * Registers the component with the engine; receiving a chain changes nothing.
 */
#include "game/battle/match/ChainedDamageVis.h"

namespace TDCore {

static const engine::Registered<ChainedDamageVis> registered;

void ChainedDamageVis::InitializeChainedDamageVis(std::span<Unit* const>) {}

} // namespace TDCore
