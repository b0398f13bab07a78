#pragma once

#include "game/multiplayer/state/ObservedState.h"

namespace TDCore {
class UnitCreep;
}

/// A creep's place, way, hit points and abilities. Between two of the master's messages the guest's creep walks on the
/// way that it was last told.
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
    } last;             ///< On the master, in the round before.
    glm::vec3 place{0}; ///< Where the master's was at the last message.
    float pace = 0;
    std::optional<glm::vec3> expected; ///< On the guest: where the master's should be by now.
};
