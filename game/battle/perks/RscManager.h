#pragma once

#include <vector>

namespace TDCore {

/// The resources that both sides gain and spend in a match. The first kind is hammers.
class RscManager {
public:
    enum class GainType { Generic, CreepKilled, WaveCleared, RscTower };

    /// Brings a list to one entry for each kind of resource, filling up or dropping from the end.
    static void MatchRscList(std::vector<float>& list, float fillValue);

    // The accounts come with the match; until then both sides have nothing and gain nothing.
    static int GetRscAmount(bool /*isPlayer*/) { return 0; }
    static void GainBonusRsc(const std::vector<float>& /*gain*/, GainType, bool /*isPlayer*/) {}
};

} // namespace TDCore
