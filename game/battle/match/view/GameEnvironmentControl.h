#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// A component of the camera that shows each player their own board at the bottom. The world is the same on both
/// devices, so the guest's camera looks from the other end. In co-op it looks from below instead, so that creeps walk
/// from left to right for both partners.
class GameEnvironmentControl : public engine::Component {
public:
    void OnCreate() override;
};

} // namespace TDCore
