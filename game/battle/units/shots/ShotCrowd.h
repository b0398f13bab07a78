#pragma once

namespace TDCore {

/// Draws shots smaller the more of them fly. Bright shots that cross the same place more than three times a second can
/// trigger a seizure if they fill a quarter of what the player looks at. A few shots keep their full size.
class ShotCrowd {
public:
    /// Counts one more shot, and returns the share of its full size at which to draw it.
    static float Add();
};

} // namespace TDCore
