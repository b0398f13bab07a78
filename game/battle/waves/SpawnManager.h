#pragma once

namespace TDCore {

/// The waves of a match. Until there are waves, none of them is a boss's.
class SpawnManager {
public:
    static bool IsBossWave() { return false; }
};

} // namespace TDCore
