#pragma once

#include "engine/scene/Component.h"

#include <glm/vec2.hpp>

/// Comes to its place from somewhere else when it appears: bars from beyond the edge of the screen.
class SlideIn : public engine::Component {
public:
    glm::vec2 from{0}; ///< Units away from its place.
    float seconds = 0.4f;

    void Describe(engine::Fields& f) override;
    void OnStart() override;
};
