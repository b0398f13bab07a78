#pragma once

#include "game/multiplayer/state/ObservedState.h"

/// A creep's place, way, hit points and abilities. Between two of the master's words the guest's creep walks on the
/// way that it was last told.
class PhotonUnitController : public ObservedState {
public:
    void Observe() override;
    bool IsLive() const override;
    void TakeOver() override;

    void OnDisable() override;
    void OnFixedUpdate() override;

private:
    void ObserveWay();

    glm::vec3 place{0}; ///< Where the master's was at the last word.
    float pace = 0;
    std::optional<glm::vec3> expected; ///< On the guest: where the master's should be by now.
};
