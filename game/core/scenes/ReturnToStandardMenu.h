#pragma once

#include "engine/scene/Component.h"

/// Placed in a scene, it leads back to the menu at once.
class ReturnToStandardMenu : public engine::Component {
public:
    void OnStart() override;
};
