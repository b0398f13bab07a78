#pragma once

namespace TDCore {

/// Returns how many lives a side would lose to the creeps that are near the end of its path.
int LivesAtStake(bool isPlayer);

} // namespace TDCore
