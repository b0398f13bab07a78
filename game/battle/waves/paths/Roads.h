#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// The roads beside the two boards. Both devices of a match share one world, so a road stays where it is, and is
/// named after whoever plays at that end.
class Roads : public engine::Component {
public:
    engine::Ref<engine::SceneObject> hostRoad;
    engine::Ref<engine::SceneObject> guestRoad, coopGuestRoad; ///< In co-op both run the same way.

    void Lay(bool isCoop, bool isHost);
    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
