#pragma once

#include "game/opponents/planner/Agent.h"

namespace TDCore {

class GoapManager;

/// The planning bot's moves: merging, buying, upgrading, saving for either, and looking around.
std::vector<std::unique_ptr<BasicAction>> MakePlannerActions(GoapManager& bot);

} // namespace TDCore
