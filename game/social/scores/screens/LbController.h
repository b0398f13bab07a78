#pragma once

#include "engine/scene/Component.h"

/// Shows the three tables of `ScoreTracker` side by side.
class LbController : public engine::Component {
public:
    void UpdateDisplay();
    void OnEnable() override { UpdateDisplay(); }
};
