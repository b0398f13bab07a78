#pragma once

#include "engine/scene/Component.h"

/// Returns to the menu as soon as the scene with this component starts.
class ReturnToStandardMenu : public engine::Component {
public:
    void OnStart() override;
};
