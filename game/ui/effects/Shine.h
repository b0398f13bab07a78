/*
 * Draws twinkling stars from the progress that OnUpdate stores in each frame; while there is none,
 * Draw leaves at once.
 */
#pragma once

#include "engine/drawing/Picture.h"
#include "engine/ui/Graphic.h"
#include "game/ui/effects/IdleBurst.h"

/// Makes a few stars twinkle every now and then.
class Shine : public engine::Graphic {
public:
    engine::Picture picture;
    // With these defaults, 4.9 seconds pass between the end of one burst and the start of the
    // next.
    float seconds = 1.1f;
    float every = 6;

    Shine() { touchable = false; }

    void Draw(const engine::Placement& placement, glm::vec2 size, const engine::Color& tint) override;
    void Describe(engine::Fields& f) override;
    void OnUpdate() override { progress = burst.Advance(*object, seconds, every); }

private:
    IdleBurst burst;
    std::optional<float> progress;
};
