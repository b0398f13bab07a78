#pragma once

#include "engine/scene/Component.h"

/// Shows how many trophies the player will keep in the next season, and when it begins.
class ArenaRoadTrophyResetDisplay : public engine::Component {
public:
    void OnEnable() override;
    void OnDisable() override;

private:
    void UpdateDisplay();
};
