#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

/// Darkens the screen except for a hole over one element. By default, touches can only pass through the hole. It is
/// the rectangle of another object, so that it can be moved, resized and animated.
class Cutout : public Graphic {
public:
    Ref<RectTransform> hole;
    float cornerRadius = 40;
    bool letsTouchesThrough = true;

    bool TakesTouch(glm::vec2 screen) const override;
    void Draw(const Placement& placement, glm::vec2 size, const Color& tint) override;
    void Describe(Fields& f) override;
};

} // namespace engine
