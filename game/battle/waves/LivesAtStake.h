#pragma once

namespace TDCore {

/// The lives that a side's creeps near the end of their road would cost it.
int LivesAtStake(bool isPlayer);

} // namespace TDCore
