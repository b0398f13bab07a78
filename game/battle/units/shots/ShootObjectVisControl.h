#pragma once

#include "engine/values/Curve.h"
#include "engine/core/Fields.h"
#include "engine/values/Gradient.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/SceneObject.h"

#include <array>
#include <optional>
#include <vector>

namespace engine {
class LineRenderer;
class SpriteRenderer;
class TrailRenderer;
} // namespace engine

namespace TDCore {

class ShootObjectHitEffect;
class Unit;

/// How a shot or a trap looks: a sprite that can grow, spin and change on its way, a trail, lines, and what is seen
/// where it lands. The shots of area towers only travel along the creeps' path. Nothing here changes an attack.
class ShootObjectVisControl {
public:
    /// Takes what it needs from below a template: a sprite, a trail, lines and a landing, each of them optional.
    void TakeParts(const engine::SceneObject& look);
    engine::Ref<engine::SpriteRenderer> projSpriteRenderer;
    engine::Ref<engine::SceneObject> projSpriteContainer; ///< Is scaled and turned.
    engine::Ref<engine::TrailRenderer> trailRenderer;
    std::vector<engine::Ref<engine::LineRenderer>> lineRenderers;
    engine::Ref<ShootObjectHitEffect> hitEffect;

    engine::Picture projSprite;
    std::vector<engine::Picture> animateSpriteFrames;
    bool startWithRandomFrame = false;
    bool scaleOverTime = false;
    glm::vec3 startScale{0}, endScale{1};
    bool rotateOverTime = false, startRandomRotation = false;
    float rotateSpeed = 5;
    bool useUnitColours = true; ///< In the colour of the unit's tile.
    bool changeColourOverTime = false;
    engine::Curve colourCurve{"0 1, 1 0"};
    engine::Gradient colourGradient;
    bool matchTrailRendererColorToTileBase = true;
    bool showTrailRenderer = true;
    std::array<float, 7> scaleMultiplierPerLevel{0.8f, 1.0f, 1.1f, 1.2f, 1.3f, 1.4f, 1.5f}; ///< By its card's upgrades.
    float pathTraverseSpeed = 60;                                                           ///< Units a second.

    struct Start {
        Unit* source = nullptr;
        float seconds = 1; ///< How long the way takes.
        engine::SceneObject* carrier = nullptr;
        bool isArea = false;
        std::optional<engine::Color> colour;
    };
    void InitVis(const Start& start);
    void UpdateVis(float seconds);
    void Prefetch() const { engine::ObjectMemory::Prefetch(&hitEndsAt); }

    /// Shows the landing. True when there is something to see: the carrier then waits until `HitIsOver`. Not more than
    /// a few landings are shown in one step.
    bool Hit(const glm::vec3& position, bool hide);
    bool HitIsOver() const;
    /// For testers: marks the place where a shot lost its target.
    void FlagDeadshot(const glm::vec3& position) const;

    void Describe(engine::Fields& f);

private:
    float ScaleOf(const Unit* source) const;
    bool BeginOnPath(const Start& start);
    void TravelOnPath(float seconds);
    void Show(bool shown);
    void ShowFrame();

    engine::Ref<engine::SceneObject> carrier;
    engine::Color displayColour;
    float duration = 1;
    float progress = 0; ///< 0 to 1 on the way.
    float scaleValue = 1;
    std::size_t currentFrame = 0;
    float frameTime = 0;
    double hitEndsAt = 0; ///< By the clock of the fight, not by the particles, which follow the frames.

    std::vector<glm::vec3> pathPoints; ///< Empty unless it travels along the path.
    std::size_t currentPathIndex = 0;
};

} // namespace TDCore
