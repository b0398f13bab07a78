#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// On the camera: shows each player his own board at the bottom. The world is the same on both devices, so the guest
/// looks from the other end; in co-op from below, so that the creeps of both partners walk from left to right.
class GameEnvironmentControl : public engine::Component {
public:
    void OnCreate() override;
};

} // namespace TDCore
