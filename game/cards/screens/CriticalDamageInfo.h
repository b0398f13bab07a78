#pragma once

#include "engine/scene/Component.h"

/// Explains the player's critical damage, and how it grows.
class CriticalDamageInfo : public engine::Component {
public:
    void ShowCriticalMultiplierInfoWindow();

    void Describe(engine::Fields& f) override;
};
