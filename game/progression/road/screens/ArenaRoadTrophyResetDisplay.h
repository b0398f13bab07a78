#pragma once

#include "engine/scene/Component.h"

/// Says beforehand how many trophies the player takes into the next season, and when that begins.
class ArenaRoadTrophyResetDisplay : public engine::Component {
public:
    void OnEnable() override;
    void OnDisable() override;

private:
    void UpdateDisplay();
};
