#pragma once

namespace TDCore {

class ObservationState;
struct TowerPair;

namespace AiActionDispatcher {

/// What a merge is worth: the damage in a second that it adds or, where a merge effect takes part, often "never" or
/// "at once".
float HeuristicMerge(const ObservationState& seen, const TowerPair& pair);

} // namespace AiActionDispatcher
} // namespace TDCore
