#pragma once

#include "engine/scene/Component.h"

#include <glm/vec2.hpp>

/// Slides into place when it first appears, for example a bar from beyond the edge of the screen.
class SlideIn : public engine::Component {
public:
    glm::vec2 from{0}; ///< Where the object starts, in units from its final place.
    float seconds = 0.4f;

    void Describe(engine::Fields& f) override;
    void OnStart() override;
};
