#pragma once

#include "game/opponents/planner/Agent.h"

namespace TDCore {

class GoapManager;

/// Creates the planning bot's moves: merging, buying, upgrading, saving hammers, and looking at the board.
std::vector<std::unique_ptr<BasicAction>> MakePlannerActions(GoapManager& bot);

} // namespace TDCore
