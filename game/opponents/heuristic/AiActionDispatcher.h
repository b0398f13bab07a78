#pragma once

namespace TDCore {

class ObservationState;
struct TowerPair;

namespace AiActionDispatcher {

/// Returns the value of a merge: how much damage per second it adds. If a merge effect is involved, this is often
/// "never" or "at once" instead.
float HeuristicMerge(const ObservationState& seen, const TowerPair& pair);

} // namespace AiActionDispatcher
} // namespace TDCore
