#pragma once

#include "engine/scene/Component.h"

/// Makes the back key press the button on this object, unless a window or the loading overlay is open. If several such
/// buttons are active, the key presses the one that appeared last.
class BackKey : public engine::Component {
public:
    void OnEnable() override { shown.push_back(this); }
    void OnDisable() override { std::erase(shown, this); }
    void OnUpdate() override;

private:
    inline static std::vector<BackKey*> shown;
};
