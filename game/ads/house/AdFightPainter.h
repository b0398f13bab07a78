#pragma once

#include "engine/drawing/PictureDrawing.h"
#include "game/ads/house/AdFight.h"

/// Draws one moment of a house ad's fight.
class AdFightPainter {
public:
    /// `stage` converts units of the stage to the screen.
    AdFightPainter(const AdFight& fight, const engine::Placement& stage, const engine::Picture& boss)
        : fight(fight), stage(stage), boss(boss) {}

    void Draw() const;

private:
    void DrawTower(const AdTower& tower, glm::vec2 place, int stars, float size, float recoil = 0) const;
    void DrawActor(const AdFight::Actor& actor, float size) const;
    void DrawTwin(float mergesAt) const;
    void DrawCreep(const AdFight::Creep& creep) const;
    void DrawShot(const AdFight::Shot& shot) const;
    void DrawEffect(const AdFight::Effect& effect) const;

    /// Draws a picture with its centre at `at`, turned clockwise.
    void Sprite(const engine::Picture& picture, glm::vec2 at, glm::vec2 size, const engine::Color& color = {},
                float radians = 0) const;
    void Sprite(const engine::Picture& picture, glm::vec2 at, float size, const engine::Color& color = {},
                float radians = 0) const {
        Sprite(picture, at, glm::vec2(size), color, radians);
    }
    void Line(glm::vec2 from, glm::vec2 to, float width, const engine::Color& color) const;
    /// Draws pieces that fly apart and fall.
    void Scatter(const engine::Picture& picture, glm::vec2 at, int count, float reach, float size, float share) const;
    engine::Placement Turned(glm::vec2 at, glm::vec2 size, float radians) const;

    const AdFight& fight;
    engine::Placement stage;
    const engine::Picture& boss;
};
