#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// The roads beside the two boards. Both devices of a match share one world, so the roads stay where they are, and each
/// device names them after the side that plays there.
class Roads : public engine::Component {
public:
    engine::Ref<engine::SceneObject> hostRoad;
    /// Only one of these is used. In co-op, it is `coopGuestRoad`, a mirror image of `hostRoad`.
    engine::Ref<engine::SceneObject> guestRoad, coopGuestRoad;

    void Lay(bool isCoop, bool isHost);
    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
