#pragma once

/// Whom the player fights. Until opponents have profiles, nobody stands out.
class OpponentProfile {
public:
    /// The factor of the opponent's critical hits; below 1 it counts as 1.
    static float CritMul() { return 1; }
};
