#pragma once

#include "game/multiplayer/state/ObservedState.h"

namespace TDCore {
class UnitCreep;
}

/// Shares a creep's place, path, hit points and abilities. Between two messages from the master, the guest's creep
/// keeps walking towards its last known target.
class PhotonUnitController : public ObservedState {
public:
    void Observe() override;
    bool IsLive() const override;
    void TakeOver() override;

    void OnDisable() override;
    void OnFixedUpdate() override;

private:
    void TrackCreep(const TDCore::UnitCreep& creep);
    void ObserveWay();

    struct TrackedCreep {
        glm::vec3 place{0}, target{0};
    } last;             ///< On the master: the values of the previous round.
    glm::vec3 place{0}; ///< The last place that the master has sent.
    float pace = 0;
    std::optional<glm::vec3> expected; ///< On the guest: where the master's creep should be by now.
};
