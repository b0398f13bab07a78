#pragma once

#include "engine/drawing/PictureDrawing.h"
#include "game/ads/house/ShowFight.h"

/// Draws one moment of a house ad's fight.
class ShowPainter {
public:
    /// The placement takes units of the stage to the screen.
    ShowPainter(const ShowFight& fight, const engine::Placement& stage, const engine::Picture& boss)
        : fight(fight), stage(stage), boss(boss) {}

    void Draw() const;

private:
    void DrawTower(const ShowTower& tower, glm::vec2 place, int stars, float size, float recoil = 0) const;
    void DrawActor(const ShowFight::Actor& actor, float size) const;
    void DrawTwin(float mergesAt) const;
    void DrawCreep(const ShowFight::Creep& creep) const;
    void DrawShot(const ShowFight::Shot& shot) const;
    void DrawEffect(const ShowFight::Effect& effect) const;

    /// By its middle, turned clockwise.
    void Sprite(const engine::Picture& picture, glm::vec2 at, glm::vec2 size, const engine::Color& color = {},
                float radians = 0) const;
    void Sprite(const engine::Picture& picture, glm::vec2 at, float size, const engine::Color& color = {},
                float radians = 0) const {
        Sprite(picture, at, glm::vec2(size), color, radians);
    }
    void Line(glm::vec2 from, glm::vec2 to, float width, const engine::Color& color) const;
    /// Pieces that fly apart and fall.
    void Scatter(const engine::Picture& picture, glm::vec2 at, int count, float reach, float size, float share) const;
    engine::Placement Turned(glm::vec2 at, glm::vec2 size, float radians) const;

    const ShowFight& fight;
    engine::Placement stage;
    const engine::Picture& boss;
};
