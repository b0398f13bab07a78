#pragma once

#include "engine/scene/Component.h"

/// The back key presses the button of this object, unless a window lies above it. Of several such buttons, the one
/// that appeared last is meant.
class BackKey : public engine::Component {
public:
    void OnEnable() override { shown.push_back(this); }
    void OnDisable() override { std::erase(shown, this); }
    void OnUpdate() override;

private:
    inline static std::vector<BackKey*> shown;
};
